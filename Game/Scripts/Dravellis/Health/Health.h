#pragma once

#include "engine/interface/Canvas.h"
#include "engine/physics/Physics.h"

namespace Dravellis {

// How much is left of a germ or a stain. Amounts of 0 and less are ignored; once it is dead, so is
// everything but `Revive`.
class Health : public Component {
  SCENE(Health, Component, m_maxHealth, m_currentHealth, valueChanged, damaged, healed, killed,
        Damage, Heal, SetMaxHealth, Cure, Kill)

 public:
  Event<float> damaged, healed;  // the amount that was asked for
  Event<float> valueChanged;     // after those; below 0 if the last blow was more than enough
  Event<> killed;

  void Damage(float amount);
  void Heal(float amount);
  void SetMaxHealth(float amount);  // what it has beyond that is damage
  void Cure();                      // tells only `healed`
  void Kill();                      // tells only `killed`
  void Revive() { Revive(m_maxHealth); }
  void Revive(float health);

  float health() const { return m_currentHealth; }
  float maxHealth() const { return m_maxHealth; }
  float oneOverMaxHealth() const { return m_maxHealth > 0 ? 1 / m_maxHealth : 0; }
  bool isAlive() const { return m_alive; }

 private:
  float m_maxHealth = 1, m_currentHealth = 1;
  bool m_alive = true;
};

// Wears down the health of whatever it touches.
class DamageOnTrigger2D : public Component, public ITouch {
  SCENE(DamageOnTrigger2D, Component, m_damage, m_useTag, m_otherTag)

 public:
  float damage() const { return m_damage; }  // a second

 protected:
  void OnTouching(Collider& other) override;

 private:
  float m_damage = 1;
  bool m_useTag = true;  // only of objects with the tag
  std::string m_otherTag;
};

// A bar that appears when a health changes, and fades a while later. No room uses it yet.
class HealthView : public Component {
  SCENE(HealthView, Component, m_health, m_renderer, m_gradient, m_animationDuration, m_effects,
        m_hideDelay, m_hideDuration)

 private:
  void OnCreated() override;
  void OnEnabled() override { Hear(m_health->valueChanged, {this, &HealthView::Show}); }
  void Show(float health);
  Colour GradientAt(float share) const;
  void SetEffectsAlpha(float alpha);
  Tween Fade();

  Ref<Health> m_health;
  Ref<Image> m_renderer;                         // with a side to fill from
  std::vector<Colour> m_gradient{Colour{}};      // from empty to full, in even steps
  float m_animationDuration = 0.2f;              // seconds; with 0 it jumps, and never fades
  std::vector<Ref<Graphic>> m_effects;           // its rim and shadow, which come and go with it
  float m_hideDelay = 1, m_hideDuration = 0.5f;  // seconds; without a delay it is always there
  Tween m_animation;
};

}  // namespace Dravellis
