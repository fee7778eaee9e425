#include "Game/Scripts/Dravellis/Health/Health.h"

namespace Dravellis {

// --- Health ---

void Health::Damage(float amount) {
  if (amount <= 0 || !m_alive) return;
  m_currentHealth -= amount;
  damaged(amount);
  valueChanged(m_currentHealth);
  if (m_currentHealth <= 0) Kill();
}

void Health::Heal(float amount) {
  if (amount <= 0 || !m_alive) return;
  m_currentHealth = std::min(m_currentHealth + amount, m_maxHealth);
  healed(amount);
  valueChanged(m_currentHealth);
}

void Health::SetMaxHealth(float amount) {
  m_maxHealth = amount;
  Damage(m_currentHealth - amount);
}

void Health::Cure() {
  if (!m_alive || m_currentHealth >= m_maxHealth) return;
  healed(m_maxHealth - std::exchange(m_currentHealth, m_maxHealth));
}

void Health::Kill() {
  if (!std::exchange(m_alive, false)) return;
  m_currentHealth = 0;
  killed();
}

void Health::Revive(float health) {
  if (!std::exchange(m_alive, true)) Heal(health);
}

// --- DamageOnTrigger2D ---

void DamageOnTrigger2D::OnTouching(Collider& other) {
  if (m_useTag && other.object().tag() != m_otherTag) return;
  if (const auto health = other.Get<Health>()) health->Damage(m_damage * Time::kPhysicsStep);
}

// --- HealthView ---

void HealthView::OnCreated() {
  if (m_hideDelay <= 0) return;
  m_renderer->SetColour(m_renderer->colour().WithAlpha(0));
  SetEffectsAlpha(0);
}

void HealthView::Show(float health) {
  m_animation.Kill();
  SetEffectsAlpha(1);
  Image& bar = *m_renderer;
  const float share = std::max(0.0f, health * m_health->oneOverMaxHealth());
  if (m_animationDuration <= 0) {
    bar.SetFill(share);
    bar.SetColour(GradientAt(share));
    return;
  }
  const Sequence steps = Sequence(this)
                             .Then(FillTo(bar, share, m_animationDuration))
                             .With(ColourTo(bar, GradientAt(share), m_animationDuration));
  if (m_hideDelay > 0) steps.Pause(m_hideDelay).Then(Fade());
  m_animation = steps;
}

Tween HealthView::Fade() {
  Image& bar = *m_renderer;
  const auto set = [this, &bar](float alpha) {
    bar.SetColour(bar.colour().WithAlpha(alpha));
    SetEffectsAlpha(alpha);
  };
  return Change(bar, [&bar] { return bar.colour().a; }, set, 0.0f, m_hideDuration);
}

Colour HealthView::GradientAt(float share) const {
  if (m_gradient.empty()) return {};
  const size_t last = m_gradient.size() - 1;
  const float at = std::min(share, 1.0f) * static_cast<float>(last);
  const auto lower = static_cast<size_t>(at);
  return Lerp(m_gradient[lower], m_gradient[std::min(lower + 1, last)], at - std::floor(at));
}

void HealthView::SetEffectsAlpha(float alpha) {
  for (const auto& effect : m_effects) effect->SetColour(effect->colour().WithAlpha(alpha));
}

}  // namespace Dravellis
