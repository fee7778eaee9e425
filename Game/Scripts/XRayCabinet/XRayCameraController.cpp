#include "Game/Scripts/XRayCabinet/XRayCameraController.h"

#include "Game/Scripts/XRayCabinet/XRayController.h"

namespace Tavimor::XRay {

void XRayCameraController::OnEnabled() {
  Hear(XRayController::OnCompleteInspection, {this, &XRayCameraController::ZoomToScreen});
  CalculateKoef();
  ZoomToPatient();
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
  return cameraModificator->Glide(point.position(), size, 2);
}

}  // namespace Tavimor::XRay
