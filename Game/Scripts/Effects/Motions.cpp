#include "Game/Scripts/Effects/Motions.h"

#include "core/Runtime/Services/PauseManager.h"

namespace Tavimor {

void ShakingTransform::Shake() {
  if (std::exchange(isShaking, true)) return;
  originPosition = transform().position();
  originRotation = transform().angles();
  temp_shake_intensity = shake_intensity;
}

void ShakingTransform::OnFrame() {
  isShaking = isShaking && temp_shake_intensity > 0;
  if (!isShaking) return;
  const float distance = std::sqrt(Random::Value()) * temp_shake_intensity;
  const Vec2 offset = Turned({distance, 0}, Random::Range(0.0f, 360.0f));
  transform().SetPosition(originPosition + WithZ(offset));
  constexpr float kTilt = 23;  // degrees for a world unit
  const float most = kTilt * temp_shake_intensity;
  const float aboutX = Random::Range(-most, most), aboutY = Random::Range(-most, most);
  transform().SetAngles(originRotation + Vec3(aboutX, aboutY, 0));
  temp_shake_intensity -= shake_decay;
}

Routine SlideEffect::Slide() {
  for (;;) {
    rectToMove->SetAnchoredPosition(startAnchoredPosition);
    co_yield Seconds(startDelay);
    co_yield AnchoredMoveTo(*rectToMove, endAnchoredPosition, duration).Eased(Ease::Linear);
    co_yield Seconds(loopDelay);
  }
}

void SlideEffect::OnDisabled() {
  _slide.Stop();
  if (!rectToMove) return;
  KillTweens(*rectToMove);
  rectToMove->SetAnchoredPosition(startAnchoredPosition);
}

void Rotator::StartRotation() {
  _turn = TurnBy(transform(), _stepRotate, _timeRotation)
              .Eased(Ease::Linear)
              .Loops(_isContinuousRotation ? kEndless : 1, Loop::Incremental);
}

}  // namespace Tavimor

namespace CustomShop {

Routine PulsePauseManager::Beat() {
  const double start = Time::RealNow() + 1;
  co_yield Until([start] { return Time::RealNow() >= start || JXT::PauseManager::IsPaused(); });
  const auto scale = [this](float to) { return ScaleTo(transform(), to, 0.2f); };
  _beats = Sequence(this)
               .Then(scale(1.2f))
               .Then(scale(1))
               .Then(scale(1.1f))
               .Then(scale(1))
               .Pause(2)
               .Loops(kEndless)
               .On(Clock::Real)
               .Late();
  if (!JXT::PauseManager::IsPaused()) Log("Show Tooltip now.");
}

void PulsePauseManager::OnDisabled() {
  _beating.Stop();
  _beats.Kill();
  transform().SetLocalScale(1);
}

}  // namespace CustomShop
