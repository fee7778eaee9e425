#pragma once

#include "Game/Scripts/IdleTime.h"
#include "Game/Scripts/PimsyHelper/IUseStateMashine.h"

namespace Tavimor {

// The cat that peeks in from the edge of the screen, waves, and thinks of the next thing to do; the
// template Patients/Peeking. It slides to the left; behind the right edge it is out of sight.
class PimsyHelper : public Component, public IUseStateMashine {
  SCENE(PimsyHelper, Component, _offsetMoving, rotation, _duration, _animator, _rootPimsy,
        _cloutItems, OnPimsyComeBack, OnPimsyStartMoving, ShowPimsy, EnableNextCloudIcon)

 public:
  Event<> OnPimsyStartMoving;  // it slides in
  Event<> OnPimsyComeBack;     // it is hidden again

  void ShowPimsy();
  void SetNewStartPosition(const Transform& place);  // where it hides
  void EnableNextCloudIcon();                        // as soon as it is hidden
  bool IsOut() const { return _rootPimsy->active(); }
  const Ref<SceneObject>& rootPimsy() const { return _rootPimsy; }

 protected:
  void OnStarted() override { _startPoint = transform().position(); }
  void EnterAnimation(const std::string& state) override;
  void ExitAnimation(const std::string& state) override;

 private:
  Routine ShowNextCloudItem();
  void ComeBack();

  float _offsetMoving = 1;
  int rotation = 0;     // for the animator
  float _duration = 1;  // of each slide
  Ref<Animator> _animator;
  Ref<SceneObject> _rootPimsy;                // what is seen of it
  std::vector<Ref<SceneObject>> _cloutItems;  // what it thinks of, one for each step
  Vec3 _startPoint{0};
  int _currentCloudItemIndex = 0;
  size_t _peeks = 0;
  Tween _moveForvard, _moveBack;  // out of sight; into view
};

// Calls the cat when the child has done nothing for a while. A room arms it when a step begins and
// stops it when the child acts.
class PimsyHelperInactionTimer : public Component {
  SCENE(PimsyHelperInactionTimer, Component, _inactionTime, _pimsyHelper,
        StartTimerNEnableNextCloudItem, StartTimer, StopTimer, SetInactionTime)

 public:
  void StartTimerNEnableNextCloudItem();
  void StartTimer();
  void StopTimer();
  void SetInactionTime(float seconds) { _inactionTime = seconds; }

 protected:
  void OnEnabled() override;
  void OnFrame() override;

 private:
  void StartTimerAfterLoop() { _isLoop = _isActive; }
  void StopTimerAfterLoop();

  float _inactionTime = 5;
  Ref<PimsyHelper> _pimsyHelper;
  IdleTime _timer;
  bool _isActive = false;  // armed
  bool _isLoop = false;    // the cat is hidden, time counts
};

// Shifts the cat's hiding place from step to step.
class PimsyMover : public Component {
  SCENE(PimsyMover, Component, _pimsyHelper, _helperPositions, ChangePosition)

 public:
  void ChangePosition() { StartRoutine(MoveOn()); }

 private:
  Routine MoveOn();

  Ref<PimsyHelper> _pimsyHelper;
  std::vector<Ref<Transform>> _helperPositions;
  size_t _currIndex = 0;
};

}  // namespace Tavimor
