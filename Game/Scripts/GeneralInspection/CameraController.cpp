#include "Game/Scripts/GeneralInspection/CameraController.h"

#include "Game/Scripts/GeneralInspection/PhonedoZone.h"
#include "Game/Scripts/GeneralInspection/Phonendoscope.h"
#include "Game/Scripts/GeneralInspection/Thermometer.h"

namespace Tavimor::GeneralInspection {

void CameraController::OnEnabled() {
  PhonendoscopeOnTheWall::OnPhonendoscopeOnTheWallClick +=
      {this, &CameraController::MoveToMinigame};
  PhonedoZoneController::OnCompletePhonedoProcess += {this, &CameraController::SetStartValue};
  Thermometer::OnPlaceThermometer += {this, &CameraController::ZoomOutPimsyGiver};
}

void CameraController::OnDisabled() {
  PhonendoscopeOnTheWall::OnPhonendoscopeOnTheWallClick -=
      {this, &CameraController::MoveToMinigame};
  PhonedoZoneController::OnCompletePhonedoProcess -= {this, &CameraController::SetStartValue};
  Thermometer::OnPlaceThermometer -= {this, &CameraController::ZoomOutPimsyGiver};
}

void CameraController::Zoom() {
  Approach(zoomKoef).OnDone({this, [] { OnCompleteCameraZoom(); }});
}

Tween CameraController::Approach(float share) {
  cameraModificator->Move(characterPoint->position(), 2, Ease::Linear);
  return cameraModificator->Zoom(Camera::Main()->size() * share, 2, Ease::Linear);
}

void CameraController::MoveToMinigame() {
  cameraModificator->transform().SetPosition(_phonendoscopeMinigame->position());
  OnCompleteCameraZoom();
}

void CameraController::Return(float seconds) {
  cameraModificator->MoveToStart(seconds, Ease::Linear);
  cameraModificator->ZoomToStart(seconds, Ease::Linear);
}

}  // namespace Tavimor::GeneralInspection
