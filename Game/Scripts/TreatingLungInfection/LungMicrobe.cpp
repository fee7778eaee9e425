#include "Game/Scripts/TreatingLungInfection/LungMicrobe.h"

#include "Game/Scripts/Effects/PlayAt.h"

namespace Tavimor::TreatingLungInfection {

void MicrobeMover::OnPhysicsStep() {
  if (glm::length(m_rigidbody->velocity()) > m_speedThreshold) return;
  const float angle = Random::Range(0.0f, 360.0f);
  m_rigidbody->Push(Turned({Random::Range(m_impulse.x, m_impulse.y), 0}, angle));
  m_rigidbody->PushSpin(Random::Range(-m_torqueImpulse, m_torqueImpulse));
}

void LungMicrobe::Reinitialize() {
  _microbeAnim->Play(_idleAnim);
  m_hitTrack = 0;
  _mover->SetEnabled(true);
  m_fxTween.Start(*this, m_microbeIdleClip);
}

void LungMicrobe::Damage() {
  if (++m_hitTrack > _mandatoryHitCount) return;
  Damaged(0.5f);
  StartRoutine(m_hitTrack == _mandatoryHitCount ? Vanish() : Tremble());
}

Routine LungMicrobe::Tremble() {
  _shakingController->Shake();
  co_yield Seconds(0.5f);
  _shakingController->isShaking = false;
}

Routine LungMicrobe::Vanish() {
  m_microbeKillClipList->Do();
  _microbeAnim->Play(_deadAnim);
  _mover->SetEnabled(false);
  PlayAt(*m_particles, transform().position());
  Killed(this);
  co_yield Seconds(0.5f);
  object().SetActive(false);
}

}  // namespace Tavimor::TreatingLungInfection
