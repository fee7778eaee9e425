#pragma once

#include "Game/Scripts/CameraTools.h"

namespace Tavimor::GeneralInspection {

// The camera of the general inspection: it jumps to the listening and back, and comes close to the
// cat with the thermometer.
class CameraController : public Component {
  SCENE(CameraController, Component, cameraModificator, characterPoint, _phonendoscopeMinigame,
        zoomKoefPimsyGiver)

 public:
  static inline Event<> OnCompleteCameraZoom;  // it shows the listening

  void ZoomToPimsyGiver();

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void MoveToMinigame();
  void SetStartValue() { Return(0); }
  void ZoomOutPimsyGiver() { Return(2); }
  void Return(float seconds);

  Ref<CameraModificator> cameraModificator;               // on the camera's own object
  Ref<Transform> characterPoint, _phonendoscopeMinigame;  // both at the camera's depth
  float zoomKoefPimsyGiver = 0.85f;
};

}  // namespace Tavimor::GeneralInspection
