#pragma once

#include "Game/Scripts/DraggDropSystem/DragIndex.h"
#include "Game/Scripts/DraggDropSystem/DropSlotIndex.h"

namespace Tavimor::AlergyTest::States {

// The stick that takes the sample. It pulses and asks for the finger whenever it lies idle.
class AlergyTestStick : public Component, public IHavePrompt {
  SCENE(AlergyTestStick, Component, _testStick, _slotTestStick, _stickHolder, _cottonSwab,
        _cottonColor)

 public:
  void Delivered();
  void ActiveAllergyEffect() { _cottonSwab->SetColour(_cottonColor); }
  Routine JumpToTestTube();

 protected:
  void OnEnabled() override;
  void OnStarted() override;

 private:
  void StartHelper();
  void AskForTheFinger();
  void ActiveShadowStick();
  void ToDefault();

  Ref<DragDropSystem::DragIndex> _testStick;
  // On the patient; shown from the first drag on.
  Ref<DragDropSystem::DropSlotIndex> _slotTestStick;
  Ref<Transform> _stickHolder;  // the test tube
  Ref<SpriteRenderer> _cottonSwab;
  Colour _cottonColor;  // with the sample on it
  Vec3 _defaultScale{1};
  Tween _scaleTween;
};

}  // namespace Tavimor::AlergyTest::States
