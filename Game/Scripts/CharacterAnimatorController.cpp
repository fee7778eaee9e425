#include "Game/Scripts/CharacterAnimatorController.h"

namespace Tavimor {

void CharacterAnimatorController::OnEnabled() {
  AnimationRun::OnEnabled();
  SetAnimation(_parameter);
}

CharacterAnimatorController& CharacterAnimatorController::SetAnimation(
    AnimatorParameters newParameter, int countOfClips) {
  _prevParameter = _parameter;
  OnChangeAnimation(newParameter);
  _parameter = newParameter;
  Run(EnumName(_prevParameter), EnumName(newParameter), countOfClips);
  return *this;
}

CharacterAnimatorController& CharacterAnimatorController::OnComplete(AnimationCallback callback) {
  animationCallback = std::move(callback);
  return *this;
}

}  // namespace Tavimor
