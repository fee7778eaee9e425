#pragma once

#include "Game/Scripts/CharacterAnimatorController.h"
#include "Game/Scripts/Finger/Finger.h"
#include "Game/Scripts/Heart_problem/Electrode.h"
#include "audio/AudioController.h"

namespace Tavimor::HeartProblem {

// The heart room: the patient gets its electrodes, runs while the child collects hearts, and is
// sent on for a mixture.
class HeartProblemController : public Component {
  SCENE(HeartProblemController, Component, _electrodes, characterSelector, _cardiogram, _finger,
        _inactionTimer, _pimsyMover, heartsToCollect)

 public:
  static inline Event<> OnCollectAllDiods;  // the run begins
  static inline Event<int> OnShowProgress;  // hearts so far
  static inline Event<> OnCollectAllStars;  // the run is over

 private:
  void OnEnabled() override;
  void OnStarted() override;
  void EnableNextDiode();
  void StartRun();
  void TurnPelko(float degrees);
  void CollectHeart(int count);
  Routine RemindEvery(float seconds);
  Routine Finish();

  std::vector<Ref<ElectrodeBase>> _electrodes;  // in the order in which they are placed
  Ref<CharacterSelector> characterSelector;
  Ref<CharacterAnimatorController> _animator;  // of the patient on stage
  Ref<SceneObject> _cardiogram;                // with the hearts
  Ref<Finger> _finger;
  Ref<PimsyHelperInactionTimer> _inactionTimer;
  Ref<PimsyMover> _pimsyMover;
  int heartsToCollect = 5;
  size_t _currDiode = 0;
  bool _isSceneFinishing = false;
  JXT::PlayingSound _run;
  RoutineHandle _fingerCoroutine;
};

// Comes a little closer for the run.
class HeartProblemCameraController : public Component {
  SCENE(HeartProblemCameraController, Component, _runPoint)

 public:
  static inline Event<> OnCompleteZoom;

 private:
  void OnEnabled() override;
  void OnDisabled() override;
  void ZoomToCenter();

  Ref<Transform> _runPoint;
  Tween _zoomTween, _moveTween;
};

}  // namespace Tavimor::HeartProblem
