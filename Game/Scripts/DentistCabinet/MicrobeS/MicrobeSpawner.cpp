#include "Game/Scripts/DentistCabinet/MicrobeS/MicrobeSpawner.h"

namespace Dravellis {

// --- Microbe ---

void Microbe::Reinitialize() {
  m_collider->SetEnabled(true);
  m_mover->SetEnabled(true);
  m_health->Revive();
  if (!m_microbes.empty()) m_renderer->SetPicture(Extensions::RandomOne(m_microbes));
}

void Microbe::SetOrder(const SortingOrderParams& order) {
  for (const auto& canvas : m_canvases)
    SortingOrderParams{order.layer, order.order - 1}.Fill(*canvas);
}

void Microbe::Damage(float amount) {
  if (!m_health->isAlive() || m_hitTrack) return;
  m_health->Damage(amount);
  if (!m_health->isAlive()) return Kill();
  StartRoutine(Flinch());
}

Routine Microbe::Flinch() {
  m_hitTrack = true;
  m_shakingController->Shake();
  co_yield Seconds(0.5f);
  m_hitTrack = m_shakingController->isShaking = false;
}

void Microbe::Kill() {
  m_collider->SetEnabled(false);
  m_mover->SetEnabled(false);
  m_health->Kill();
  PlayParticlesAt(m_particles, transform().position());
  StartRoutine(Vanish());
}

Routine Microbe::Vanish() {
  co_yield Seconds(1.5f);
  object().SetActive(false);
  Killed(*this);
}

// --- MicrobeSpawner ---

Ref<Microbe> MicrobeSpawner::AnyAlive() const {
  for (const auto& microbe : parent().GetAllInChildren<Microbe>()) {
    if (microbe->isAlive()) return microbe;
  }
  return nullptr;
}

void MicrobeSpawner::ListenToDeaths() {
  Microbe::Killed += {this, [this](Microbe& microbe) { m_microbes.GiveBack(microbe); }};
}

bool MicrobeSpawner::ShowOne() {
  const auto microbe = m_microbes.Take(m_prefabs, parent());
  if (!microbe) return false;
  microbe->SetParticles(m_microbeParticles);
  ShowAnywhere(microbe->object());
  microbe->SetOrder(Extensions::RandomOne(m_microbeOrders));
  microbe->Reinitialize();
  return true;
}

}  // namespace Dravellis
