#include "Game/Scripts/CutScene/GroundFloor.h"

#include "Game/Scripts/CutScene/Chain.h"
#include "Game/Scripts/DraggDropSystem/GroundShadow.h"
#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/NeedController.h"
#include "Game/Scripts/SayInstead.h"
#include "Game/Scripts/TaskLine.h"
#include "audio/AudioController.h"

namespace Tavimor::CutScene {

// --- The patient ---

void PatientCutScene::OnEnabled() {
  if (!_patientInput) return;
  Hear(_patientInput->OnRemoveFromCharacterHolder,
       {this, &PatientCutScene::StopShowPromptMoveToFllor});
}

// Who only taps it may hear once more where it wants to be carried; the hand comes back by itself.
void PatientCutScene::OnPointerClick(PointerEvent&) {
  if (!_patientInput || !_patientInput->touchable()) return;
  TaskLine::Remind(_isInfloor ? "qm_hosp-2" : "kitten-carry");
}

void PatientCutScene::StopShowPromptMoveToFllor() {
  _patientInput->OnRemoveFromCharacterHolder -= {this, &PatientCutScene::StopShowPromptMoveToFllor};
  OnPatienOnFloor(this);
  StopShowPrompt();
}

Tween PatientCutScene::CharacterOnFloor() {
  const Vec3 point = _pointInHall->position();
  const auto falls = [this] {
    _patientInput->patientState().SetState(HospitalHall::PatientPosition::OnFloor);
    ScaleTo(transform(), Vec3(kScale), 0.3f);
  };
  const auto stands = [this] {
    _isInfloor = true;
    _patientInput->isInteractive = true;
  };
  _patientInput->MoveToFloor(point.y, {this, falls}, {this, stands});
  After(RealSeconds(1), {this, [] { PatientRemovedFromHolder(); }});
  return MoveTo(transform(), point, 0.3f);
}

void PatientCutScene::ActivateForMoveInLift() {
  if (!_patientInput || !_patientInput->enabled()) return;
  _mirtelSilhouette->SetEnabled(true);
  _patientInput->isInteractive = true;
  StartPrompt(*this, _parametersPromptMoveInLift);
}

void PatientCutScene::CharacterInLift(Vec3 point) {
  _mirtelSilhouette->SetEnabled(false);
  _sortingGroup->SetOrder(15);
  Log("startmove");
  _patientInput->SetInteractive(false);
  StopShowPrompt();
  StartRoutine(MoveToLift(point));
}

Routine PatientCutScene::MoveToLift(Vec3 point) {
  co_yield RealSeconds(0.5f);
  co_yield MoveTo(transform(), point, 0.1f);
  transform().SetPosition(Vec3(point.x, -1, transform().position().z));
  ChangeSortingOrder();
  // The input that would have told of the finger's end is gone.
  GetInChildren<DragDropSystem::GroundShadow>()->Get<SpriteRenderer>()->SetEnabled(true);
  Log("endtmove");
}

// --- The scene ---

void ControllerCutSceneHospitalHall::OnEnabled() {
  Hear(PatientCutScene::OnPatienOnFloor, {this, &ControllerCutSceneHospitalHall::MoveToLift});
  Hear(_showPanel->OnStartTutorial,
       {this, &ControllerCutSceneHospitalHall::ActiveInteractiveObjects});
}

Routine ControllerCutSceneHospitalHall::ShowReception() {
  NeedController::ClearAllNeed(Character::None);
  After(RealSeconds(0.15f), {this, [this] { _showPanel->SetEnabled(false); }});
  co_yield _cameraModificator->Move(_cameraReceptionPoint->position(), 1.5f, Ease::Linear);
  const PlayingSound line = AudioController::PlayVoice("qm_hosp-110");
  co_yield StartMovePimsy(line);
}

Routine ControllerCutSceneHospitalHall::StartMovePimsy(PlayingSound line) {
  _characterBottomPanelPositioner->distanceBtwPatients = 4;
  _characterBottomPanelPositioner->RefreshPanel();
  _cameraModificator->MoveToStart(1, Ease::Linear);
  co_yield _pimsy->Walk(_pointOutDoor->position(), 2);
  _pimsy->PimsyAnimatorController().SetAnimation(AnimatorParameters::Idle);
  co_yield line;
  line = AudioController::Play("qm_hosp-112").LikeVoice().Intervals({0}).Start();
  _pimsy->Speak(AnimatorParameters::Say,
                {this, &ControllerCutSceneHospitalHall::ShowCharacterPanel});
  co_yield line;
  co_yield Until([] { return HospitalHall::CharacterBottomPanel::isShow(); });
  const auto& patient = _patient->PatientInput();
  if (patient && patient->place() == HospitalHall::PatientPosition::OnBottomPanel) {
    AudioController::PlayVoice("kitten-carry");
  }
}

void ControllerCutSceneHospitalHall::ShowCharacterPanel() {
  _showPanel->SetEnabled(true);
  _showPanel->isInteractive = true;
  _showPanel->RepositionPatients();
  _showPanel->ShowPanel();
  StartPrompt(*_patient, _parametersPromptRemoveCharacterFromPanel);
}

void ControllerCutSceneHospitalHall::ActiveInteractiveObjects() {
  for (const auto& patient : _characters) patient->InteractiveSwitcher(true);
}

void ControllerCutSceneHospitalHall::MoveToLift(Ref<PatientCutScene> patient) {
  LogStep("MoveCharacterOnFloor");
  _showPanel->isInteractive = true;
  _showPanel->HidePanel();
  StopShowPrompt();
  _spriteRenderer->SetEnabled(true);
  Reveal(_spriteRenderer->object());
  HandOver(patient->PatientInput()->character());
  StartRoutine(SetDown(patient));
  _pimsy->Speak(AnimatorParameters::Say, {this, [this] { _patient->ActivateForMoveInLift(); }});
}

Routine ControllerCutSceneHospitalHall::SetDown(Ref<PatientCutScene> patient) {
  co_yield patient->CharacterOnFloor();
  StartPrompt(*patient, _parametersPromptMoveCharacterToLift);
  SayInstead("qm_hosp-2");
}

void ControllerCutSceneHospitalHall::StopPrompt() {
  StopShowPrompt();
  FadeImage(_spriteRenderer->object());
  _spriteRenderer->SetEnabled(false);
}

// --- The blinking hint ---

void PromptClickButtonSelectCharacter::Show() {
  _backGround->SetEnabled(true);
  Blinking();
}

void PromptClickButtonSelectCharacter::Blinking() {
  _buttonPrompt->SetEnabled(true);
  _fadeTween = FadeTo(*_buttonPrompt, 1, 0.25f)
                   .Loops(4, Loop::BackAndForth)
                   .OnDone({this, &PromptClickButtonSelectCharacter::Blinked});
}

void PromptClickButtonSelectCharacter::Blinked() {
  _buttonSelectCharacter->isInteractive = true;
  Hide();
}

void PromptClickButtonSelectCharacter::Hide() {
  _fadeTween.Kill();
  _backGround->SetEnabled(false);
  _buttonPrompt->SetEnabled(false);
}

}  // namespace Tavimor::CutScene
