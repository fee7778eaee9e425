#pragma once

#include "Game/Scripts/CharacterAnimatorController.h"

namespace Tavimor {

// Brings a patient somewhere in a given gait; there it does again what it did before, unless it has
// begun something else on the way.
class MoveCharacterToPoint : public Component {
  SCENE(MoveCharacterToPoint, Component, _animatorController)

 public:
  Tween Move(Vec3 target, AnimatorParameters animation, float duration);
  void SetPreviousAnimation() { _animatorController->SetAnimation(_previousAnimation); }

 private:
  Maybe<CharacterAnimatorController> _animatorController;  // the shown one at or below it if none
  AnimatorParameters _previousAnimation = AnimatorParameters::Idle;
  Tween _moveTween;
};

}  // namespace Tavimor
