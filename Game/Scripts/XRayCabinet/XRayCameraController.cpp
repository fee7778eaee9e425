#include "Game/Scripts/XRayCabinet/XRayCameraController.h"

#include "Game/Scripts/XRayCabinet/XRayController.h"

namespace Tavimor::XRay {

void XRayCameraController::OnEnabled() {
  XRayController::OnCompleteInspection += {this, &XRayCameraController::ZoomToScreen};
  CalculateKoef();
  ZoomToPatient();
}

void XRayCameraController::OnDisabled() {
  XRayController::OnCompleteInspection -= {this, &XRayCameraController::ZoomToScreen};
}

void XRayCameraController::CalculateKoef() {
  _patientZoom = Camera::Main()->size() * _patientZoom16x9 / _startZoom16x9;
}

void XRayCameraController::ZoomToPatient() {
  Glide(*patientPointToMove, _patientZoom).OnDone({this, [] { OnCompleteZoomToPatient(); }});
}

void XRayCameraController::ZoomToScreen() {
  Glide(*screenPointToMove, sizeFinal).OnDone({this, [] { OnCompleteZoomToScreen(); }});
}

Tween XRayCameraController::Glide(const Transform& point, float size) {
  cameraModificator->Move(point.position(), 2, Ease::Linear);
  return cameraModificator->Zoom(size, 2, Ease::Linear);
}

}  // namespace Tavimor::XRay
