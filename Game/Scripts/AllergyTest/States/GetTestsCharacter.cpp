#include "Game/Scripts/AllergyTest/States/GetTestsCharacter.h"

#include "Game/Scripts/AllergyTest/Allergens.h"
#include "Game/Scripts/Effects/PlayAt.h"
#include "audio/AudioController.h"

namespace Tavimor::AlergyTest::States {

void GetTestsCharacter::Enter() {
  _slotTestStick->ItemDelivered += {this, &GetTestsCharacter::TestGeted};
  _showPanel->Do();
  _stickHolderEndPos = _stickHolder->localPosition();
}

void GetTestsCharacter::Exit() {
  _slotTestStick->ItemDelivered -= {this, &GetTestsCharacter::TestGeted};
}

void GetTestsCharacter::TestGeted() {
  _testStick->Delivered();
  PlayAt(*_stars, _testStick->transform().position());
  _slotTestStick->object().SetActive(false);
  _hidePanel->Do();
  _animation = StartRoutine(TakeSample());
}

Routine GetTestsCharacter::TakeSample() {
  Transform& stick = _testStick->transform();
  Transform& cap = *_headStickHolder;
  co_yield TurnTo(stick, -10, 0.5f);
  co_yield TurnTo(stick, 10, 0.5f);

  _testStick->ActiveAllergyEffect();
  TurnTo(stick, 0, 0.3f);
  co_yield LocalMoveTo(*_stickHolder, Vec3(0), 1.5f);
  co_yield _testStick->JumpToTestTube();

  co_yield LocalMoveXTo(cap, 0, 0.5f);
  co_yield LocalMoveYTo(cap, cap.localPosition().y - 2, 0.5f);
  AudioController::PlaySound("CorkIn");
  stick.SetParent(*_stickHolder);
  cap.SetParent(*_stickHolder);
  LocalMoveTo(*_stickHolder, _stickHolderEndPos, 1);
  _stateMachine->Next();
}

}  // namespace Tavimor::AlergyTest::States
