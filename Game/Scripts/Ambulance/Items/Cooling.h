#pragma once

#include "Game/Scripts/Ambulance/SaverAmbulanceChildScene.h"
#include "Game/Scripts/DraggDropSystem/DragIndex.h"
#include "Game/Scripts/DraggDropSystem/DropSlotIndex.h"
#include "Game/Scripts/Items/PromptItem.h"

namespace Tavimor::Ambulance {

// A cube that, let go for the first time, flies over the bowl, and falls when its slot has it.
class Ice : public Component, public IPointerDown, public IPointerUp {
  SCENE(Ice, Component, _targetPoint)

 protected:
  void OnEnabled() override;
  void OnDisabled() override { Rest(); }
  void OnPointerDown(PointerEvent&) override { Rest(); }
  void OnPointerUp(PointerEvent&) override;

 private:
  Routine Beckon(float after);
  void Rest();
  void Fall();

  Ref<Transform> _targetPoint;
  Ref<DragDropSystem::DragIndex> _drag;
  Vec3 _restScale{1};
  RoutineHandle _beckoning;
  Tween _scaling, _move;
  bool _isActive = false;  // until it falls
  bool _hasFlown = false;
};

// The step in which ice goes into the water, cube by cube, and then a towel.
class Bowl : public Item {
  SCENE(Bowl, Item, _dropSlotsIce, _ices, _towel)

 public:
  void EnableAction(bool flag) override;

 protected:
  void OnEnabled() override;

 private:
  void AskForNext();
  void IceHasCome();
  void TowelHasCome();

  std::vector<Ref<DragDropSystem::DropSlotIndex>> _dropSlotsIce;  // one is shown at a time
  std::vector<Ref<Ice>> _ices;
  Ref<DragDropSystem::DragIndex> _towel;
  size_t _currentIndex = 0;
};

// The wet towel that lies on the patient for a while, which then takes heart.
class Towel : public PromptItem {
  SCENE(Towel, PromptItem, _dragIndex, _saver)

 public:
  void EnableAction(bool flag) override;

 protected:
  void OnEnabled() override { Hear(_dragIndex->OnDelivered, {this, &Towel::Cool}); }

 private:
  void Cool();

  Ref<DragDropSystem::DragIndex> _dragIndex;
  Ref<SaverAmbulanceChildScene> _saver;
};

// The patient's forehead, however high that is. The towel lies flat on it, and moves with the head.
class Brow : public DragDropSystem::DropSlotIndex {
  SCENE(Brow, DropSlotIndex, _saver)

 protected:
  void OnLateFrame() override { transform().SetPosition(Forehead().position()); }
  void SetParent() override;

 private:
  Transform& Forehead() const;

  Ref<SaverAmbulanceChildScene> _saver;
};

}  // namespace Tavimor::Ambulance
