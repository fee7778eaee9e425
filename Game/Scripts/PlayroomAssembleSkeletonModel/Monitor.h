#pragma once

#include "Game/Scripts/CameraTools.h"
#include "Game/Scripts/Effects/Fade.h"

// What the child only watches in the skeleton room.
namespace PlayroomAssembleSkeletonModel {

// The line that runs over the monitor.
class ScanningLine : public Component {
  SCENE(ScanningLine, Component, _finalPoint, _duration, _numberOfRepetitions)

 public:
  Tween Scan() {
    _sequence = MoveTo(transform(), _finalPoint->position(), _duration)
                    .Loops(2 * _numberOfRepetitions, Loop::BackAndForth);
    return _sequence;
  }

 private:
  void OnDisabled() override { _sequence.Kill(); }

  Ref<Transform> _finalPoint;
  float _duration = 0.5f;  // of each way
  int _numberOfRepetitions = 2;
  Tween _sequence;
};

// The monitor: it comes down, scans, and shows how a skeleton goes together.
class Screen : public Component {
  SCENE(Screen, Component, _scanLine, _silhouette, _pointOnScreen)

  void OnStarted() override { StartRoutine(Show()); }
  Routine Show() {
    _silhouette->SetActive(false);
    co_yield RealSeconds(3);
    co_yield MoveTo(transform(), _pointOnScreen->position(), 1);
    co_yield _scanLine->Scan();
    Tavimor::FadeIn(*_silhouette);
    Tavimor::FadeOut(_scanLine->object());
  }

  Ref<ScanningLine> _scanLine;
  Ref<SceneObject> _silhouette;
  Ref<Transform> _pointOnScreen;
};

// Looks at the cupboard first, then at the whole room.
class AssembleSkeletonCameraController : public Component {
  SCENE(AssembleSkeletonCameraController, Component, _cameraModificator)

  void OnStarted() override {
    After(Seconds(2), {this, [this] { _cameraModificator->Move({0, 0, -10}, 1, Ease::Linear); }});
  }

  Ref<Tavimor::CameraModificator> _cameraModificator;
};

}  // namespace PlayroomAssembleSkeletonModel
