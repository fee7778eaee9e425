#include "Game/Scripts/Heart_problem/Hearts.h"

#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Effects/Pulse.h"
#include "Game/Scripts/Heart_problem/HeartProblemController.h"
#include "Game/Scripts/Heart_problem/Pool/PoolManager.h"
#include "audio/AudioController.h"
#include "core/Runtime/Utils/Utils.h"

namespace Tavimor::HeartProblem {

// --- Cardiogram ---

void Cardiogram::Movement() {
  _movement = LocalMoveXTo(transform(), _rightValue, 8)
                  .Eased(Ease::Linear)
                  .Loops(kEndless)
                  .OnLoop({this, [] { OnStepComplete(); }});
}

// --- Heart ---

void Heart::OnEnabled() {
  _isInteractive = true;
  Scaling();
}

void Heart::Scaling() {
  transform().SetLocalScale({1, 1, 0});
  _scalingTween = PulseTo(transform(), Vec3(1.2f, 1.2f, 0), 1).Eased(Ease::InOutElastic);
}

void Heart::OnPointerClick(PointerEvent&) {
  if (!std::exchange(_isInteractive, false)) return;
  AudioController::PlaySound("HeartEnrollment");
  HeartCalculator::AddHeart(1);
  _scalingTween.Kill();
  _scalingTween = Sequence(this)
                      .Then(ScaleTo(transform(), Vec3(2, 2, 0), 0.5f).Eased(Ease::InOutElastic))
                      .Then(ScaleTo(transform(), Vec3(0), 0.2f))
                      .OnDone({this, &Heart::Popped});
}

void Heart::Popped() {
  OnHeartClick(*this);
  object().SetActive(false);
}

void Heart::MoveToSlider() {
  const auto arrived = [this] { OnHeartClick(*this); };
  MoveTo(transform(), _sliderPosition->position(), 0.5f).OnDone({this, arrived});
}

// --- HeartsController ---

void HeartsController::OnEnabled() {
  Hear(Cardiogram::OnStepComplete, {this, &HeartsController::CardiogramStepComplete});
  for (const auto& heart : _hearts) {
    Hear(heart->OnHeartClick, {this, &HeartsController::OnHeartClick});
  }
}

void HeartsController::CardiogramStepComplete() {
  Ref<SceneObject> pressed;  // and about to be tapped
  if (Fingers::Count() > 0) pressed = Fingers::ObjectAt(Fingers::Position());
  auto hearts = _hearts;
  std::erase_if(
      hearts, [&](const auto& heart) { return heart->isPopping() || pressed == &heart->object(); });
  for (const auto& heart : hearts) FadeOut(heart->object());
  for (int draw = 0; draw < 3 && !hearts.empty(); ++draw) {
    const Heart& heart = *JXT::Utils::GetRandomElement(hearts);
    FadeIn(heart.object());
    if (_finger) _finger->SetPosition(heart.transform().position());
  }
}

void HeartsController::OnHeartClick(Heart& heart) {
  ActivateFlyingHeart(heart.transform());
  OnClick(heart);
}

void HeartsController::ActivateFlyingHeart(const Transform& from) {
  if (const auto flying = PoolManager::GetObject("FlyingHeart", from.position(), Vec3(0))) {
    flying->Get<HeartFlyingObject>()->MoveTo(*_uiSlider);
  }
}

// --- UIHeart ---

void UIHeart::Beat(Heart&) {
  sequence.Kill();
  transform().SetLocalScale(1);
  sequence = PulseTo(transform(), 1.3f, 0.25f, 4);
}

// --- UISlider ---

void UISlider::OnEnabled() {
  Hear(HeartProblemCameraController::OnCompleteZoom, {this, &UISlider::MoveDown});
  Hear(HeartProblemController::OnShowProgress, {this, &UISlider::ShowProgress});
  Hear(HeartProblemController::OnCollectAllStars, {this, &UISlider::HideSLider});
}

void UISlider::ShowProgress(int count) {
  _clipping->SetHiddenRight(static_cast<float>(1 - static_cast<double>(count) / _maxValue));
}

}  // namespace Tavimor::HeartProblem
