#pragma once

#include "Game/Scripts/DraggDropSystem/DropSlotIndex.h"
#include "Game/Scripts/Items/PromptItem.h"
#include "engine/drawing/Effects.h"

namespace Tavimor::Ambulance {

// The roll that goes round the limb once for each tap.
class Bandage : public PromptItem, public IPointerDown {
  SCENE(Bandage, PromptItem, _animatorBandage, _needClick)

 public:
  void EnableAction(bool flag) override;

 protected:
  void OnPointerDown(PointerEvent&) override;

 private:
  void Wrap();

  Ref<Animator> _animatorBandage;
  int _needClick = 4;  // taps before the last one
  bool _canClick = false;
};

}  // namespace Tavimor::Ambulance

namespace Tavimor::Hike {

// The plaster that is dragged onto a wound.
class Patch : public PromptItem, public IPointerDown {
  SCENE(Patch, PromptItem, _dropSlot, _particle)

 public:
  void EnableAction(bool flag) override;
  void Action() override;  // it is in its place

 protected:
  void OnPointerDown(PointerEvent&) override {
    if (_isEnabled) Item::Action();
  }

 private:
  Ref<DragDropSystem::DropSlotIndex> _dropSlot;
  Maybe<Particles> _particle;
};

}  // namespace Tavimor::Hike
