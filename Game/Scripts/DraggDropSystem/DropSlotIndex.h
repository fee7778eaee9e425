#pragma once

#include "Game/Scripts/DraggDropSystem/DragIndex.h"
#include "engine/drawing/Effects.h"
#include "engine/physics/Physics.h"

namespace DragDropSystem {

// The place for the thing with its number: a trigger, usually with an outline that goes away when
// the thing comes. A slot that chooses its thing in another way overrides OnTouching and calls
// Take; one that receives it in another way overrides SetParent.
class DropSlotIndex : public Component, public ITouch {
  SCENE(DropSlotIndex, Component, _index, _spriteRenderers, _deactivate, _needDrop, ItemDelivered)

 public:
  Event<> ItemDelivered;  // the thing has arrived, and lies beside the slot

  virtual bool WaitsFor(const class DragIndex& item) const {
    return live() && _isEmpty && item.Index() == _index;
  }
  // Takes it if it belongs here.
  void SetItemSlot(class DragIndex& item);
  // The thing it has taken. The name hides the class, which is `class DragIndex` in here.
  const Ref<class DragIndex>& DragIndex() const { return _dragIndex; }
  int Index() const { return _index; }

 protected:
  void OnCreated() override;
  void OnTouchBegan(Collider& other) override { OnTouching(other); }
  void OnTouching(Collider& other) override;
  // Sends it in, and calls SetParent once when it is there. Whether the slot is full and hidden by
  // then is the caller's rule.
  void Take(class DragIndex& item);
  virtual void SetParent();  // the thing has arrived
  virtual void MakeInVisible();

  int _index = 0;
  bool _isEmpty = true;
  bool _deactivate = true;  // its sprites are hidden when the thing comes

 private:
  void Arrived();

  std::vector<Ref<SpriteRenderer>> _spriteRenderers;  // its own if the scene names none
  bool _needDrop = false;  // it waits until the thing is let go, and leaves it to a nearer one
  Ref<class DragIndex> _dragIndex;
};

// Stars when the slot has got its thing; none any more once it has been switched off.
class ParticleDropSlot : public Component {
  SCENE(ParticleDropSlot, Component, _particle, _dropSlot, PlayParticle)

 public:
  void PlayParticle();

 protected:
  void OnStarted() override;

 private:
  Maybe<Particles> _particle;      // the first one below it if the scene names none
  Maybe<DropSlotIndex> _dropSlot;  // likewise the one beside it
};

}  // namespace DragDropSystem
