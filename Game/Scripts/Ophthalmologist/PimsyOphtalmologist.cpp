#include "Game/Scripts/Ophthalmologist/PimsyOphtalmologist.h"

#include "audio/AudioController.h"

namespace Game::Ophthalmologist {

using Tavimor::AnimatorParameters;

Tween PimsyOphtalmologist::Move(Vec2 target, float duration) {
  _pimsyAnimatorController->SetAnimation(AnimatorParameters::Walk);
  return MoveTo(transform(), Vec3(target, 0), duration);
}

void PimsyOphtalmologist::WalkTo(const Transform& point, float duration) {
  const auto arrived = [this] {
    AudioController::StopSound("Steps");
    Rest();
  };
  AudioController::PlaySound("Steps").Loops(-1);
  _walk = Move(Vec2(point.position()), duration).OnDone({this, arrived});
}

void PimsyOphtalmologist::Rest() {
  _pimsyAnimatorController->SetAnimation(AnimatorParameters::Idle);
}

void PimsyOphtalmologist::PlayShowLettersAnimation(int target) {
  if (_currentIndex) StopPointing({this, &PimsyOphtalmologist::Rest});
  _currentIndex = static_cast<size_t>(target);
  _pointing = StartRoutine(Point());
}

Routine PimsyOphtalmologist::Point() {
  co_yield RealSeconds(1);
  while (_walk) co_yield NextFrame();  // a pause holds up the walk, but not the turn
  const auto hold = [this, idle = _idleAnims.at(*_currentIndex)] {
    _pimsyAnimatorController->SetAnimation(idle);
  };
  _pimsyAnimatorController->SetAnimation(_showAnims.at(*_currentIndex)).OnComplete({this, hold});
}

void PimsyOphtalmologist::StopPointing(Action<> then) {
  _pointing.Stop();  // a quick child answers before the paw is up
  _pimsyAnimatorController->SetAnimation(_hideAnims.at(_currentIndex.value()))
      .OnComplete(std::move(then));
}

void PimsyOphtalmologist::EndAnimation() { StopPointing({this, &PimsyOphtalmologist::WalkOff}); }

void PimsyOphtalmologist::WalkOff() {
  transform().SetAngles(Vec3(0, 180, 0));
  WalkTo(*_endPosition, 2.5f);
}

}  // namespace Game::Ophthalmologist
