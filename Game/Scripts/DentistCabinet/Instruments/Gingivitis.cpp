#include "Game/Scripts/DentistCabinet/Instruments/Gingivitis.h"

#include "Game/Scripts/Dravellis/DentistCabinet/DentistTaskController.h"
#include "Game/Scripts/Extensions/Extensions.h"

void Gingivitis::OnEnabled() {
  Hear(m_health->damaged, {this, &Gingivitis::OnRubbed});
  Hear(m_health->killed, {this, &Gingivitis::OnHealed});
  _spot->SetLocalScale(0);
  transform().SetLocalScale(0);
}

void Gingivitis::Reinitialize() {
  m_health->Revive();
  _spot->SetLocalScale(0);
}

void Gingivitis::OnTouching(Collider& other) {
  if (other.object().tag() == _tagTrigger) m_health->Damage(Time::kPhysicsStep);
}

void Gingivitis::OnRubbed() {
  _spot->SetLocalScale((1 - m_health->health() * m_health->oneOverMaxHealth()) * m_spotScale);
  if (!m_sound) m_sound = Dravellis::PlayEffect(Extensions::RandomOne(m_actionSounds), 0.5f);
}

void Gingivitis::OnHealed() {
  OnDeathGingivitis();
  Dravellis::PlayParticlesAt(_stars, transform().position());
  if (_nextGingivitis) _nextGingivitis->SetActive(true);
  object().SetActive(false);
  Finished(*this);
}
