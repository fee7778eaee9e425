#include "Game/Scripts/DentistCabinet/MicrobeS/MicrobeSpawner.h"

namespace Dravellis {

void MicrobeMover::OnPhysicsStep() {
  if (Length(m_rigidbody->velocity()) > m_speedThreshold) return;
  m_rigidbody->Push(
      Turned({Random::Range(m_impulse.x, m_impulse.y), 0}, Random::Range(0.0f, 360.0f)));
  m_rigidbody->PushSpin(Random::Range(-m_torqueImpulse, m_torqueImpulse));
}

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

// --- PacedSpawner ---

void PacedSpawner::OnStarted() {
  if (m_initializeOnAwake) Initialize();
}

void PacedSpawner::OnDisabled() {
  m_spawnRoutine.Stop();
  m_stopped = false;
}

void PacedSpawner::Initialize() {
  if (!std::exchange(m_initialized, true)) ListenToDeaths();
}

void PacedSpawner::Spawn() {
  Initialize();
  if (ShowOne()) ++m_timesSpawned;
}

void PacedSpawner::ShowAnywhere(SceneObject& microbe) const {
  microbe.transform().SetLocalPosition(WithZ(m_spawnBounds * Random::InUnitCircle()));
  microbe.SetActive(true);
}

void PacedSpawner::ForceSpawn(int count) {
  for (int i = 0; i < count; ++i) Spawn();
}

bool PacedSpawner::CanSpawn() const {
  return m_initialized && activeCount() < m_maxMicrobesOnScreen &&
         (m_totalMicrobesToSpawn <= 0 || m_timesSpawned < m_totalMicrobesToSpawn);
}

void PacedSpawner::StartSpawning() {
  if (m_spawnRoutine || m_stopped) return;
  Initialize();
  m_spawnRoutine = StartRoutine(KeepSpawning());
}

void PacedSpawner::StopSpawning() {
  m_stopped = m_stopped || m_spawnRoutine.running();
  m_spawnRoutine.Stop();
}

Routine PacedSpawner::KeepSpawning() {
  while (CanSpawn()) {
    co_yield Seconds(m_microbeRespawnRate);
    try {
      Spawn();
    } catch (const std::exception& error) {
      LogError(Describe(), ": ", error.what());
    }
  }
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
