#include "Game/Scripts/AllergyTest/States/GetStickToGlass.h"

#include "Game/Scripts/AllergyTest/Allergens.h"
#include "Game/Scripts/Effects/PlayAt.h"
#include "audio/AudioController.h"

namespace Tavimor::AlergyTest::States {

Routine GetStickToGlass::OpenTube() {
  Transform& stick = _testStick->transform();
  Transform& cap = *_headStickHolder;
  _panelChekingTypeAllergies->Show();
  co_yield RealSeconds(2);

  AudioController::PlaySound("CorkOut");
  co_yield LocalMoveYTo(cap, cap.localPosition().y + 2, 1).Eased(Ease::OutSine);
  _sampleStick->SetActive(false);
  stick.object().SetActive(true);
  co_yield LocalMoveTo(cap, _stickHolderEndPos, 0.5f);
  LocalMoveYTo(stick, 2.5f, 0.5f).Eased(Ease::OutSine);
  LocalMoveYTo(*_stickHolder, -2.5f, 0.5f).Eased(Ease::OutSine);
  co_yield RealSeconds(1);

  LocalMoveXTo(*_stickHolder, _stickHolderEndPos.x, 0.5f);
  _showBarNode->Do();
  co_yield TurnTo(stick, _stickRotatinAngle, 1);
  _testStick->Show();
}

void GetStickToGlass::AllergyIncreased(float progress) {
  if (_bar) _bar->SetValue(progress);
}

void GetStickToGlass::AllergyReceived() {
  _finger->SetActive(false);
  _hideBarNode->Do();
  _testStick->DeActive();
  LocalMoveTo(_testStick->transform(), _stickHolderEndPos, 2);
  PlayAt(*_stars, Vec3(0));
  After(RealSeconds(1), {this, &GetStickToGlass::Exit});
}

void GetStickToGlass::Exit() {
  _panelChekingTypeAllergies->Hide();
  _stateMachine->Finish();
}

}  // namespace Tavimor::AlergyTest::States
