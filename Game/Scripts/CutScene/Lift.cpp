#include "Game/Scripts/CutScene/Lift.h"

#include "Game/Scripts/CutScene/Chain.h"
#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/HospitalHall/Camera/CameraContoller.h"
#include "Game/Scripts/HospitalHall/Lift/Lift.h"
#include "Game/Scripts/HospitalHall/Lift/LiftButtons.h"
#include "Game/Scripts/SayInstead.h"

namespace Tavimor::CutScene {

// --- The button ---

void ButtonLiftCutScene::OnEnabled() {
  _spriteRenderer = Get<SpriteRenderer>();
  Hear(HospitalHall::LiftButton::OnMoveToAnotherFloor, {this, &ButtonLiftCutScene::WithdrawHint});
}

void ButtonLiftCutScene::OnDisabled() {
  ShrinksWhenHeld::OnDisabled();
  _autoLoad.Cancel();
}

void ButtonLiftCutScene::Enable() {
  _isActive = true;
  _collider->SetEnabled(true);
  _spriteRenderer->SetPicture(_buttonLiftActive);
  _pulsing->SetEnabled(true);
  StartPrompt(*this, _parametersPrompt);
  SayInstead("qm_hosp-106");
  _autoLoad = After(RealSeconds(_autoLoadDuration), {this, &ButtonLiftCutScene::FinishCutScene});
}

void ButtonLiftCutScene::OnPointerClick(PointerEvent&) {
  if (!_isActive) return;
  _pulsing->Stop();
  _pulsing->SetEnabled(false);
  AudioController::PlaySound("Click");
  _autoLoad.Cancel();
  LogStep("PutButtonToNextCutScene");
  FinishCutScene();
}

void ButtonLiftCutScene::FinishCutScene() {
  _isActive = false;
  HospitalHall::LiftDoor::Close();
  WithdrawHint();
  LeaveFor(Scenes::HospitalHallFirstFloorCutScene);
}

// --- The cabin ---

void LiftCutScene::OnEnabled() {
  Hear(PatientCutScene::PatientRemovedFromHolder, {this, &LiftCutScene::Activate});
}

void LiftCutScene::OnStarted() {
  HospitalHall::LiftDoor::Open();
  Get<Collider>()->SetEnabled(false);
}

void LiftCutScene::Activate() {
  Get<Collider>()->SetEnabled(true);
  _isActive = true;
}

void LiftCutScene::OnTouchBegan(Collider& other) {
  const auto patient = other.Get<PatientCutScene>();
  if (!_isActive || _patient || !patient || !patient->IsOnFloor()) return;
  LogStep("MoveCharacterToLift");
  Log("In Lift");
}

void LiftCutScene::OnTouching(Collider& other) {
  if (_patient || !other.Get<HospitalHall::PatientInputManager>()) return;
  _patient = other.Get<PatientCutScene>();
  if (_patient) StartRoutine(SetPatientInLift(_patient));
}

Routine LiftCutScene::SetPatientInLift(Ref<PatientCutScene> patient) {
  hospitalHall->StopPrompt();
  const Ref<HospitalHall::PatientInputManager> input = patient->PatientInput();
  input->isInteractive = false;
  input->SetEnabled(false);
  Destroy(*patient->Get<HospitalHall::BorderChecker>());
  Destroy(*input);
  patient->CharacterInLift(_pointInLift->position());
  FadeOut(_mirtelShadow->object());
  _buttonLift->Enable();
  co_yield ScaleTo(patient->transform(), PatientCutScene::kScale, 0.3f);
  patient->Get<DragDropSystem::InputInformation>()->SetEnabled(false);
}

}  // namespace Tavimor::CutScene
