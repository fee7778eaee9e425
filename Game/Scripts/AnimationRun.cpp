#include "Game/Scripts/AnimationRun.h"

namespace Tavimor {

void AnimationRun::OnEnabled() { _animator = GetInChildren<Animator>(Inactive::Include); }

void AnimationRun::Run(const std::string& before, const std::string& animation, int runs) {
  _wait.Stop();
  animationCallback = nullptr;
  if (!_animator) return;  // it begins when its object is switched on
  _animator->SetBool(before, false);
  _animator->SetBool(animation, true);
  if (runs >= 0 && object().activeInScene()) {
    _wait = StartRoutine(WaitForEnd(static_cast<float>(runs)));
  }
}

Routine AnimationRun::WaitForEnd(float runs) {
  const double begun = Time::Now();
  // Only then the animator surely plays the new clip.
  co_yield NextFrame();
  co_yield EndOfFrame();
  co_yield Until([this] { return ClipLength() > 0; });
  if (!animationCallback) co_return;
  // Counted from its beginning: a frame later, one that loops would show its first moment again.
  co_yield Seconds(ClipLength() * runs - static_cast<float>(Time::Now() - begun));
  std::exchange(animationCallback, nullptr)();
}

float AnimationRun::ClipLength() const {
  if (!_animator) return 0;
  const auto playing = _animator->playing();
  return playing.empty() ? 0 : playing.front()->length();
}

}  // namespace Tavimor
