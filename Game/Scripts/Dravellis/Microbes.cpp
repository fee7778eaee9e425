#include "Game/Scripts/Dravellis/Microbes.h"

namespace Dravellis {

void MicrobeMover::OnPhysicsStep() {
  if (Length(m_rigidbody->velocity()) > m_speedThreshold) return;
  const float angle = Random::Range(0.0f, 360.0f);
  m_rigidbody->Push(Turned({Random::Range(m_impulse.x, m_impulse.y), 0}, angle));
  m_rigidbody->PushSpin(Random::Range(-m_torqueImpulse, m_torqueImpulse));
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

void PacedSpawner::ShowAnywhere(SceneObject& microbe, float z) const {
  microbe.transform().SetLocalPosition(WithZ(m_spawnBounds * Random::InUnitCircle(), z));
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

}  // namespace Dravellis
