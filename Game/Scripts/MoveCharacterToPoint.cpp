#include "Game/Scripts/MoveCharacterToPoint.h"

namespace Tavimor {

Tween MoveCharacterToPoint::Move(Vec3 target, AnimatorParameters animation, float duration) {
  if (!_animatorController) _animatorController = GetInChildren<CharacterAnimatorController>();
  if (!_moveTween) _previousAnimation = _animatorController->parameter();
  _moveTween.Kill();
  _animatorController->SetAnimation(animation);
  const auto arrive = [this, animation] {
    if (_animatorController->parameter() == animation) SetPreviousAnimation();
  };
  _moveTween = MoveTo(transform(), target, duration).OnDone({this, arrive});
  return _moveTween;
}

}  // namespace Tavimor
