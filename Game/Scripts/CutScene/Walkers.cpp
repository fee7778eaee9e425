#include "Game/Scripts/CutScene/Walkers.h"

#include "Game/Scripts/WithSteps.h"

namespace Tavimor::CutScene {

namespace {

Tween SetOff(Transform& walker, CharacterAnimatorController& figure, Vec2 point, float seconds) {
  figure.SetAnimation(AnimatorParameters::Walk);
  return MoveTo(walker, Vec3(point, 0), seconds);
}

void PlayOnce(CharacterAnimatorController& figure, AnimatorParameters animation, Action<> then) {
  const auto ended = [&figure, then] {
    figure.SetAnimation(AnimatorParameters::Idle);
    then();
  };
  figure.SetAnimation(animation).OnComplete({&figure, ended});
}

}  // namespace

Tween PimsyCutSceneController::Move(Vec2 targetPoint, float duration) {
  return SetOff(transform(), *_pimsyAnimatorController, targetPoint, duration);
}

Routine PimsyCutSceneController::Walk(Vec2 targetPoint, float duration) {
  co_yield WithSteps(Move(targetPoint, duration));
}

void PimsyCutSceneController::Speak(AnimatorParameters animatorParameter, Action<> callBack) {
  PlayOnce(*_pimsyAnimatorController, animatorParameter, callBack);
}

Tween Doctor::Move(Vec2 targetPoint, float duration) {
  return SetOff(transform(), *_doctorAnimatorController, targetPoint, duration)
      .OnDone({this, [this] { StartRoutine(Arrive()); }});
}

Routine Doctor::Arrive() {
  _doctorAnimatorController->SetAnimation(AnimatorParameters::Idle);
  _currentStateEnded = true;
  co_yield EndOfFrame();
  _currentStateEnded = false;
}

void Doctor::Speak(AnimatorParameters animatorParameter, Action<> callBack) {
  PlayOnce(*_doctorAnimatorController, animatorParameter, callBack);
}

}  // namespace Tavimor::CutScene
