#pragma once

#include "Game/Scripts/CameraTools.h"

namespace Tavimor::GeneralInspection {

// The camera of the general inspection: it jumps to the listening and back, and comes close to the
// cat with the thermometer.
class CameraController : public Component {
  SCENE(CameraController, Component, cameraModificator, characterPoint, _phonendoscopeMinigame,
        zoomKoef, zoomKoefPimsyGiver, Zoom)

 public:
  static inline Event<> OnCompleteCameraZoom;  // it shows the listening

  void ZoomToPimsyGiver() { Approach(zoomKoefPimsyGiver); }
  void Zoom();  // closer still, in place of the jump to the listening

 protected:
  void OnEnabled() override;

 private:
  Tween Approach(float share);
  void MoveToMinigame();
  void SetStartValue();
  void ZoomOutPimsyGiver() { Return(2); }
  void Return(float seconds);

  Ref<CameraModificator> cameraModificator;  // on the camera's own object
  // At the camera's depth. Each room has one of them, and the other is none.
  Maybe<Transform> characterPoint, _phonendoscopeMinigame;
  float zoomKoef = 0.55f, zoomKoefPimsyGiver = 0.85f;  // shares of its size
};

}  // namespace Tavimor::GeneralInspection
