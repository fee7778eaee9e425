#include "Game/Scripts/GeneralInspection/CameraController.h"

#include "Game/Scripts/GeneralInspection/PhonedoZone.h"
#include "Game/Scripts/GeneralInspection/Phonendoscope.h"
#include "Game/Scripts/GeneralInspection/Thermometer.h"

namespace Tavimor::GeneralInspection {

void CameraController::OnEnabled() {
  Hear(PhonendoscopeOnTheWall::OnPhonendoscopeOnTheWallClick,
       {this, &CameraController::MoveToMinigame});
  Hear(PhonedoZoneController::OnCompletePhonedoProcess, {this, &CameraController::SetStartValue});
  Hear(Thermometer::OnPlaceThermometer, {this, &CameraController::ZoomOutPimsyGiver});
}

void CameraController::Zoom() {
  Approach(zoomKoef).OnDone({this, [] { OnCompleteCameraZoom(); }});
}

Tween CameraController::Approach(float share) {
  return cameraModificator->Glide(characterPoint->position(), Camera::Main()->size() * share, 2);
}

void CameraController::MoveToMinigame() {
  OpenNextView();
  cameraModificator->transform().SetPosition(_phonendoscopeMinigame->position());
  OnCompleteCameraZoom();
}

void CameraController::SetStartValue() {
  OpenNextView();
  Return(0);
}

void CameraController::Return(float seconds) { cameraModificator->GlideToStart(seconds); }

}  // namespace Tavimor::GeneralInspection
