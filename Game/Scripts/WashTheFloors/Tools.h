#pragma once

#include "Game/Scripts/DraggDropSystem/DropSlotIndex.h"
#include "Game/Scripts/WashTheFloors/Dirt.h"
#include "audio/AudioController.h"

// What the child cleans with.
namespace Tavimor::WashTheFloors {

// Swallows what is let go over it, a piece in each half second; the next one waits there for its
// turn.
class TrashUrn : public DragDropSystem::DropSlotIndex {
  SCENE(TrashUrn, DropSlotIndex, _particle)

 public:
  static inline Event<> TraceCleaned;  // something other than rubbish has arrived

 private:
  void OnTouching(Collider& other) override;
  void OnTouchEnded(Collider& other) override;
  void SetParent() override { TraceCleaned(); }

  Ref<Particles> _particle;
};

// The sponge or the mop in the child's hand: it scrubs while it is held, and then goes back.
class DragCleaner : public DragDropSystem::SimpleDrag {
  SCENE(DragCleaner, SimpleDrag, _animator, _soundName)

  void OnEnabled() override;
  void OnDisabled() override;
  void OnPointerDown(PointerEvent& event) override;
  void OnPointerUp(PointerEvent& event) override;
  void PutDown();

  Vec3 _startPosition{0};  // from its cleaner
  Ref<Animator> _animator;
  std::string _soundName;
  JXT::PlayingSound _sound;
  Tween _wayBack;
};

// The part of a tool that wipes. From 3 seconds after its start the finger points at it, until it
// has been used.
class Wiper : public Component, public ITouch, public IHavePrompt {
  SCENE(Wiper, Component)

  virtual Ref<Stain> ItsStain(const Collider& other) const = 0;
  void OnStarted() override;
  void OnTouchBegan(Collider& other) override;

  DelayHandle _hint;
};

class Rag : public Wiper {
  SCENE(Rag, Wiper)

  Ref<Stain> ItsStain(const Collider& other) const override { return other.Get<Blot>(); }
};

class Mop : public Wiper {
  SCENE(Mop, Wiper)

  Ref<Stain> ItsStain(const Collider& other) const override { return other.Get<Trace>(); }
};

}  // namespace Tavimor::WashTheFloors
