#include "Game/Scripts/TraumotologistCabinet/Magnifer.h"

#include "Game/Scripts/TraumotologistCabinet/Problem.h"
#include "audio/AudioController.h"

namespace Tavimor::Traumatologist {

// --- Magnifer ---

void Magnifer::OnEnabled() {
  Hear(_simpleDrag->OnDragged, {this, &Magnifer::StopPulsing});
  MoveTo(Holder(), _startPoint->position(), _durationMove)
      .Eased(Ease::OutBack)
      .OnDone({this, &Magnifer::Arrived});
}

Ref<Transform> Magnifer::Place() const {
  if (const auto injury = FindInScenes<Problem>()) return injury->transform();
  return nullptr;
}

void Magnifer::Arrived() {
  AudioController::PlayVoice("qm_hosp-88");
  _pulsing->SetEnabled(true);
}

void Magnifer::OnTouchBegan(Collider& other) {
  if (!other.Get<Problem>()) return;
  ProblemFound();
  AudioController::PlaySound("MagnifierFound");
  _simpleDrag->SetEnabled(false);
  _collider->SetEnabled(false);
  const auto arrived = [this] { OnFound(); };
  MoveTo(Holder(), other.transform().position(), 0.2f).OnDone({this, arrived});
}

// --- TargetingCharacter ---

void TargetingCharacter::OnEnabled() {
  Hear(Magnifer::ProblemFound, {this, &TargetingCharacter::DisablePrompt});
  StartRoutine(AskForFinger());
}

Routine TargetingCharacter::AskForFinger() {
  co_yield NextFrame();  // the finger may be switched on after this
  if (live()) StartPrompt(*this, _parametersPrompt);
}

// --- TraumotologistCameraController ---

void TraumotologistCameraController::OnEnabled() {
  Hear(Magnifer::ProblemFound, {this, &TraumotologistCameraController::ZoomOnProblemFound});
  StartRoutine(StartZoom());
}

Routine TraumotologistCameraController::StartZoom() {
  co_yield Seconds(0.7f);
  _cameraModificator->Glide(_pointToCharacter->position(), _sizeOnScaracterZoom, 1);
}

void TraumotologistCameraController::ZoomOnProblemFound() {
  After(RealSeconds(0.5f), {this, &TraumotologistCameraController::ZoomBack});
}

void TraumotologistCameraController::ZoomBack() { _cameraModificator->GlideToStart(1); }

}  // namespace Tavimor::Traumatologist
