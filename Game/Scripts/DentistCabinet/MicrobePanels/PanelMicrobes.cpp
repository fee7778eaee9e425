#include "Game/Scripts/DentistCabinet/MicrobePanels/PanelMicrobes.h"

#include "Game/Scripts/Dravellis/Drag/DraggableItem2D.h"

void Microbe::OnCreated() {
  if (_spot) _spot->transform().SetLocalScale(0);
}

void Microbe::Init(Ref<Particles> stars) {
  _stars = stars;
  m_currentHealth = _health;
}

void Microbe::Reinitialize() {
  SetLoose(true);
  m_currentHealth = _health;
}

void Microbe::SetLoose(bool loose) {
  Get<Collider>()->SetEnabled(loose);
  Get<Dravellis::MicrobeMover>()->SetEnabled(loose);
}

void Microbe::SetOrder(const std::string& layer, int order) {
  for (const auto& renderer : m_renderers)
    Dravellis::SortingOrderParams{layer, order}.Fill(*renderer);
}

void Microbe::OnTouching(Collider& other) {
  if (m_shakeRoutine || _tagTrigger.empty() || other.object().tag() != _tagTrigger) return;
  if (m_currentHealth <= 0) return Death();
  m_currentHealth -= 0.25f;
  m_shakeRoutine = StartRoutine(Shake());
}

Routine Microbe::Shake() {
  m_animationTween.Kill();
  m_animationTween = ShakeScale(transform(), 1.5f, 0.5f, 8);
  co_yield Seconds(0.5f);
  transform().SetLocalScale(1);
}

void Microbe::OnTouchBegan(Collider& other) {
  if (_otherTagTrigger.empty() || other.object().tag() != _otherTagTrigger) return;
  if (const auto held = other.GetInParents<Dravellis::DraggableItem2D>()) held->ForceRelease();
  if (m_currentHealth <= 0) return;
  Get<Body>()->SetVelocity(Vec2(0));
  Get<Body>()->SetSpin(0);
  SetLoose(false);
  if (_spot) StartRoutine(Pop());
}

Routine Microbe::Pop() {
  co_yield Seconds(1);
  co_yield ScaleTo(_spot->transform(), 2.0f, 0.1f);
  FadeTo(*_spot, 0, 0.5f).OnDone({this, [this] { _spot->transform().SetLocalScale(0); }});
  Get<Body>()->Push(Vec2(20));
  co_yield ShakeScale(transform(), 1, 0.5f, 10);
  Death();
}

void Microbe::Death() {
  Dravellis::PlayParticlesAt(_stars, transform().position());
  AudioController::PlaySound("KillVirus");
  if (_nextMicrobe) _nextMicrobe->SetActive(true);
  object().SetActive(false);
  OnDeathMicrobe();
}

// --- MicrobeArea ---

void MicrobeArea::OnPhysicsStep() {
  constexpr float kFastest = 1.2f, kSlowest = 0.1f;
  Body& body = *Get<Body>();
  const float speed = Length(body.velocity());
  if (speed > kFastest) body.SetVelocity(body.velocity() * (kFastest / speed));
  if (speed < kSlowest) PushAnyWay();
}

void MicrobeArea::PushAnyWay() { Get<Body>()->Push({Random::Range(-5, 5), Random::Range(-5, 5)}); }

// --- SmellAnimationController ---

void SmellAnimationController::HitAnimation() {
  _anim->SetTrigger("Hit");
  _reset.Cancel();
  _reset = After(RealSeconds(_delayReset), {this, &SmellAnimationController::ResetHitAnimation});
}

void SmellAnimationController::DeadAnimation() {
  ResetHitAnimation();
  _anim->SetTrigger("Dead");
}
