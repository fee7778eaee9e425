#include "Game/Scripts/TraumotologistCabinet/Magnifer.h"

#include "Game/Scripts/TraumotologistCabinet/Problem.h"
#include "audio/AudioController.h"

namespace Tavimor::Traumatologist {

// --- Magnifer ---

void Magnifer::OnEnabled() {
  _simpleDrag->OnDragged += {this, &Magnifer::StopPulsing};
  MoveTo(Holder(), _startPoint->position(), _durationMove)
      .Eased(Ease::OutBack)
      .OnDone({this, &Magnifer::Arrived});
}

void Magnifer::OnDisabled() { _simpleDrag->OnDragged -= {this, &Magnifer::StopPulsing}; }

void Magnifer::Arrived() {
  AudioController::PlayVoice("qm_hosp-88");
  _pulsing->SetEnabled(true);
}

void Magnifer::OnTouchBegan(Collider& other) {
  if (!other.Get<Problem>()) return;
  ProblemFound();
  _simpleDrag->SetEnabled(false);
  _collider->SetEnabled(false);
  MoveTo(Holder(), other.transform().position(), 0.2f);
}

// --- TargetingCharacter ---

void TargetingCharacter::OnEnabled() {
  Magnifer::ProblemFound += {this, &TargetingCharacter::DisablePrompt};
  StartRoutine(AskForFinger());
}

void TargetingCharacter::OnDisabled() {
  Magnifer::ProblemFound -= {this, &TargetingCharacter::DisablePrompt};
}

Routine TargetingCharacter::AskForFinger() {
  co_yield NextFrame();  // the finger may be switched on after this
  if (live()) StartPrompt(*this, _parametersPrompt);
}

// --- TraumotologistCameraController ---

void TraumotologistCameraController::OnEnabled() {
  Magnifer::ProblemFound += {this, &TraumotologistCameraController::ZoomOnProblemFound};
  StartRoutine(StartZoom());
}

void TraumotologistCameraController::OnDisabled() {
  Magnifer::ProblemFound -= {this, &TraumotologistCameraController::ZoomOnProblemFound};
}

Routine TraumotologistCameraController::StartZoom() {
  co_yield Seconds(0.7f);
  _cameraModificator->Move(_pointToCharacter->position(), 1, Ease::Linear);
  _cameraModificator->Zoom(_sizeOnScaracterZoom, 1, Ease::Linear);
}

void TraumotologistCameraController::ZoomOnProblemFound() {
  After(RealSeconds(0.5f), {this, &TraumotologistCameraController::ZoomBack});
}

void TraumotologistCameraController::ZoomBack() {
  _cameraModificator->MoveToStart(1, Ease::Linear);
  _cameraModificator->ZoomToStart(1, Ease::Linear);
}

}  // namespace Tavimor::Traumatologist
