#pragma once

#include "Game/Scripts/DraggDropSystem/DragIndex.h"
#include "Game/Scripts/DraggDropSystem/DropSlotIndex.h"
#include "Game/Scripts/Items/PromptItem.h"

namespace Tavimor::PharmacyOintment {

// The place over the jar where the mortar is poured out; only then it counts as delivered.
class DropSlotStupa : public DragDropSystem::DropSlotIndex {
  SCENE(DropSlotStupa, DropSlotIndex)

 private:
  void OnTouching(Collider& other) override;
  void SetParent() override;
  void AnimationFinished();
};

// A part of the jar. It waits out of sight, with its DragIndex switched off.
class JarComponent : public Component, public IPointerDown {
  SCENE(JarComponent, Component, particle, _dropSlot, _pointStart, _audioClipOnEnable)

 public:
  Event<> OnDelivered;

  void Activate();

 private:
  void OnStarted() override;
  void OnPointerDown(PointerEvent&) override { _scalingTween.Kill(); }
  void Arrived();
  void Delivered();

  Ref<Particles> particle;
  Ref<DragDropSystem::DropSlotIndex> _dropSlot;
  Ref<Transform> _pointStart;  // where it is offered
  std::string _audioClipOnEnable;
  Ref<DragDropSystem::DragIndex> _dragIndex;
  Vec2 _startScale{1};
  Tween _scalingTween;
};

// The last step: the jar is filled, then gets its parts one after another.
class OintmentJar : public PromptItem {
  SCENE(OintmentJar, PromptItem, _jarComponents, _dropSlotStupa)

 public:
  void EnableAction(bool flag) override;

 private:
  void OnStarted() override;
  void ActivateNextComponent();

  std::vector<Ref<JarComponent>> _jarComponents;
  Ref<DropSlotStupa> _dropSlotStupa;
  size_t _componentsIndex = 0;  // the next one
};

// Ends the pharmacy with its last step.
class InvokePharmacySwitchAfterItemController : public Component {
  SCENE(InvokePharmacySwitchAfterItemController, Component)

 private:
  void OnEnabled() override;
  void InvokePharmacySwitch();
};

}  // namespace Tavimor::PharmacyOintment
