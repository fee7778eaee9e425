#include "Game/Scripts/TreatingLungInfection/LungMicrobe.h"

#include "Game/Scripts/Effects/PlayAt.h"

namespace Tavimor::TreatingLungInfection {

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
