#include "Game/Scripts/CutScene/Rooms.h"

#include "Game/Scripts/CutScene/Chain.h"
#include "Game/Scripts/Items/ItemController.h"
#include "Game/Scripts/PatientVoice.h"
#include "audio/AudioController.h"

namespace Tavimor::CutScene {

// --- The traumatologist ---

using Examination = ControllerCutSceneTraumatologist;

void TraulotologistActivateStartLogic::Activate(bool flag) {
  _cameraController->SetEnabled(flag);
  _targetingCharacter->SetEnabled(flag);
  _magnifer->SetEnabled(flag);
}

void Examination::OnEnabled() {
  Hear(Traumatologist::Magnifer::ProblemFound, {this, &Examination::PimsyFinalSpeak});
}

void Examination::OnStarted() {
  _cameraModificator->SetEnabled(true);
  StartRoutine(PimsyMoveToStart());
  ShowOnly(HandedOver(), _patients->GetAllInChildren<CharacterIdentifier>(Inactive::Include));
}

Routine Examination::PimsyMoveToStart() {
  co_yield _pimsy->Walk(_pimsyData->StartPoint().position(), 1.5f);
  _pimsy->Speak(AnimatorParameters::Hello, {this, &Examination::ActivateSceneLogic});
}

void Examination::PimsyFinalSpeak() {
  Traumatologist::Magnifer::ProblemFound -= {this, &Examination::PimsyFinalSpeak};
  StartRoutine(SwitchScene());
}

Routine Examination::SwitchScene() {
  co_yield RealSeconds(0.5f);
  // The room's own way back has just begun; it is slower, and would pull the camera in again.
  Camera& camera = *_cameraModificator->cameraMain();
  KillTweens(camera);
  KillTweens(camera.transform());
  _cameraModificator->ZoomToStart(0.2f, Ease::Linear);
  co_yield _cameraModificator->MoveToStart(0.3f, Ease::Linear);
  LeaveFor(Scenes::CutSceneEmergencyRoomSplinter);
}

// --- The splinter ---

using Treatment = CutSceneControllerEmergencyRoomSplinter;

void Treatment::OnEnabled() {
  Hear(ItemController::AllItemEndedWork, {this, &Treatment::PimsySpeak});
  LogWhatIsPut();
}

void Treatment::LogWhatIsPut() {
  for (const auto& tool : _tools) {
    Hear(tool->OnDelivered, {this, [this] { LogStep(Join("PutItem_", ++_toolsPut)); }});
  }
  Hear(_antiseptic->OnDelivered, [] { LogStep("PutAntiseptic"); });
  Hear(_splinter->OnEnableNextItem, [] { LogStep("PutSplinter"); });
  Hear(_patch->OnDelivered, [] { LogStep("PutPatch"); });
}

Routine Treatment::PimsyRejoice() {
  co_yield _pimsy->Walk(_pimsyData->StartPoint().position(), 1);
  _pimsy->PimsyAnimatorController().SetAnimation(AnimatorParameters::Joi);
  const auto& patient = PatientVoice::OnStage();
  patient.Say("qm_hosp-120").OnComplete({this, [&patient] { patient.GoOn("qm_hosp-121"); }});
  co_yield RealSeconds(2.3f);
  LeaveFor(Scenes::HospitalHallZeroFloor);
}

}  // namespace Tavimor::CutScene
