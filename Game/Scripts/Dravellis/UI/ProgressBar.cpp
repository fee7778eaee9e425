#include "Game/Scripts/Dravellis/UI/ProgressBar.h"

namespace Dravellis::UI {

void ProgressBar::OnStarted() {
  if (m_defaultValue < 0) return;
  if (!m_slider) return LogError(Describe(), ": Slider is not assigned!");
  m_slider->Set(m_defaultValue);
}

void ProgressBar::SetProgress(float value, float time) {
  if (!m_slider) return;
  if (time < 0) time = m_animationTime;
  m_tween.Kill();
  if (time == 0) return Jump(value);

  const auto step = [this](float now) {
    m_slider->Set(now);
    progressChanged(now);
  };
  m_tween = Change(*this, [this] { return progress(); }, step, std::clamp(value, 0.0f, 1.0f), time);
  m_animationParams.Fill(m_tween).OnDone({this, &ProgressBar::OnAnimationComplete});
  if (m_particles) m_particles->Play();
}

void ProgressBar::Jump(float value) {
  const float sparks = std::ceil(std::abs(value - progress()) * m_particlesOverDistance);
  if (m_particles) m_particles->Emit(static_cast<int>(sparks));
  m_slider->Set(value);
  OnAnimationComplete();
}

void ProgressBar::OnAnimationComplete() {
  if (std::exchange(m_tween, {}).job() && m_particles) m_particles->Stop();
  if (progress() == 0) {
    if (m_emptiedNode) m_emptiedNode->Do();
    emptied();
  } else if (progress() == 1) {
    if (m_filledNode) m_filledNode->Do();
    filled();
  }
}

}  // namespace Dravellis::UI
