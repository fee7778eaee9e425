#include "Game/Scripts/CutScene/FirstFloor.h"

#include "Game/Scripts/CutScene/Chain.h"
#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/SceneSwitcher.h"
#include "Game/Scripts/TaskLine.h"
#include "audio/AudioController.h"

namespace Tavimor::CutScene {

// --- The door ---

void Door::OnEnabled() {
  Hear(_doorInput->OnStartTimerToSwitchScene, {this, &Door::CharacterInDoor});
}

void Door::CharacterInDoor(float) {
  // At once: after a long frame the hall's own trip would be ahead of the delay below.
  _doorInput->GetInParents<HospitalHall::Door>()->StopFinishScene();
  CharacterMovedInDoor();
  After(RealSeconds(0.1f), {this, [this] { _doorInput->object().SetActive(false); }});
  _doorAnimator->SetTrigger("Close");
}

// --- The scene ---

using FirstFloor = ControllerHospitalHallFirstFloorCutScene;

void FirstFloor::OnEnabled() { Hear(_door->CharacterMovedInDoor, {this, &FirstFloor::CloseDoor}); }

void FirstFloor::OnStarted() {
  StartRoutine(PimsyComes());
  PutPatientInLift();
}

void FirstFloor::PutPatientInLift() {
  const auto figures = _patients->GetAllInChildren<CharacterIdentifier>(Inactive::Include);
  _patient = ShowOnly(HandedOver(), figures)->Get<HospitalHall::PatientInputManager>();
  _patient->patientState().SetState(HospitalHall::PatientPosition::InLift);
  _patient->isInteractive = false;
  _patient->OnEventPointerUp += {this, &FirstFloor::StopPromptHelper};
}

Routine FirstFloor::PimsyComes() {
  co_yield _pimsy->Walk(_pointStartPimsy->position(), 1.5f);
  _pimsy->Speak(AnimatorParameters::Say, {this, &FirstFloor::MoveCharacterToDoor});
  AudioController::PlayVoice("qm_hosp-109");
}

void FirstFloor::MoveCharacterToDoor() {
  _liftDoorAnimator->SetTrigger("Open");
  TaskLine::Shorten("orange-door");  // the lift has come
  _spriteRenderer->SetEnabled(true);
  Reveal(_spriteRenderer->object());
  _patient->isInteractive = true;
  StartPrompt(*_patient, _movePatientToDoor);
}

// It comes again if the child has let the patient go elsewhere.
void FirstFloor::StopPromptHelper() {
  StopShowPrompt();
  _nextHint.Cancel();
  _nextHint = After(Seconds(1), {this, [this] {
                                   if (!_patient->isDrag()) {
                                     StartPrompt(*_patient, _movePatientToDoor);
                                   }
                                 }});
}

void FirstFloor::CloseDoor() {
  _nextHint.Cancel();
  StopShowPrompt();
  LogStep("MoveCharacterToTraumatologDoor");
  FadeOut(_spriteRenderer->object());
  _spriteRenderer->SetEnabled(false);
  _patient->object().SetLayer(Layers::kUntouchable);
  StartRoutine(WaitSwitchScene());
}

Routine FirstFloor::WaitSwitchScene() {
  co_yield Seconds(0.5f);
  if (TreatsAnInfection()) SceneSwitcher::NextScene = Scenes::Infection;
  SceneSwitcher::FinishScene();
}

}  // namespace Tavimor::CutScene
