#pragma once

#include "Game/Scripts/CameraTools.h"

namespace Tavimor::XRay {

// Glides to the patient, and back when the picture is complete.
class XRayCameraController : public Component {
  SCENE(XRayCameraController, Component, cameraModificator, screenPointToMove, patientPointToMove,
        sizeFinal, _startZoom16x9, _patientZoom16x9)

 public:
  static inline Event<> OnCompleteZoomToPatient, OnCompleteZoomToScreen;

  void CalculateKoef();
  void ZoomToPatient();

 private:
  void OnEnabled() override;
  void ZoomToScreen();
  Tween Glide(const Transform& point, float size);

  Ref<CameraModificator> cameraModificator;
  Ref<Transform> screenPointToMove, patientPointToMove;
  float sizeFinal = 5;
  // The close view keeps their ratio to whatever size the camera starts with.
  float _startZoom16x9 = 5.7f, _patientZoom16x9 = 4;
  float _patientZoom = 4;
};

}  // namespace Tavimor::XRay
