#include "Game/Scripts/DentistCabinet/Instruments/AntiMicrobeInstrument.h"

namespace Dravellis {

void AntiMicrobeInstrument::OnCreated() {
  Instrument::OnCreated();
  m_headProvider->triggerEnter += {this, &AntiMicrobeInstrument::OnHeadEntered};
  m_headProvider->triggerExit += {this, &AntiMicrobeInstrument::OnHeadLeft};
}

void AntiMicrobeInstrument::PickedInstrument() {
  m_particles->Play();
  StartSound(_instrumentFXClip);
  m_headCollider->SetEnabled(true);
  transform().SetParent(nullptr);
}

void AntiMicrobeInstrument::OnReleased() {
  m_particles->Stop();
  StopSound();
  m_headCollider->SetEnabled(false);
}

void AntiMicrobeInstrument::OnHeadEntered(Collider& other) {
  if (m_anim) m_anim->SetBool("PistolHit", true);
  if (const auto microbe = other.GetInParents<Microbe>()) m_microbes.push_back(microbe);
}

void AntiMicrobeInstrument::OnHeadLeft(Collider& other) {
  if (m_anim) m_anim->SetBool("PistolHit", false);
  std::erase(m_microbes, other.GetInParents<Microbe>());
}

void AntiMicrobeInstrument::OnFrame() {
  if (!isPicked()) return;
  for (const auto& microbe : std::vector(m_microbes)) {
    if (microbe) microbe->Damage(m_power);
  }
}

}  // namespace Dravellis
