#include "Game/Scripts/TreatingLungInfection/LungMicrobeSpawner.h"

#include "Game/Scripts/Gifts.h"

namespace Tavimor::TreatingLungInfection {

void LungMicrobeSpawner::OnStarted() {
  if (m_selfStart) Init();
}

void LungMicrobeSpawner::OnDisabled() {
  m_spawnRoutine.Stop();
  m_endRoutine.Stop();
  m_stopped = false;
}

void LungMicrobeSpawner::Init() {
  if (std::exchange(m_initialized, true)) return;
  m_activeMicrobes.SetCapacity(m_maxMicrobesOnScreen);
  m_microbesQueue.SetCapacity(m_maxMicrobesOnScreen);
  Expand();
  LungMicrobe::Killed += {this, &LungMicrobeSpawner::OnMicrobeKilled};
  StartSpawning();
}

void LungMicrobeSpawner::Expand() {
  for (const auto& original : m_microbeTemplates) {
    const auto microbe = CopyInactive(original->object(), &m_parent->object()).Get<LungMicrobe>();
    microbe->SetParticles(m_microbeParticles);
    m_microbesQueue.Add(microbe);
  }
}

void LungMicrobeSpawner::StartSpawning() {
  Init();
  if (!m_spawnRoutine && !m_stopped) m_spawnRoutine = StartRoutine(KeepSpawning());
}

void LungMicrobeSpawner::StopSpawning() {
  if (m_spawnRoutine) m_stopped = true;
  m_spawnRoutine.Stop();
}

void LungMicrobeSpawner::ForceSpawn(int amount) {
  for (int i = 0; i < amount; ++i) Spawn();
}

bool LungMicrobeSpawner::CanSpawn() const {
  return activeCount() < m_maxMicrobesOnScreen &&
         (m_totalMicrobesToSpawn <= 0 || m_timesSpawned < m_totalMicrobesToSpawn);
}

Routine LungMicrobeSpawner::KeepSpawning() {
  while (CanSpawn()) {
    co_yield Seconds(m_microbeRespawnRate);
    try {
      Spawn();
    } catch (const std::exception& error) {
      LogError(Describe(), ": no microbe could be spawned: ", error.what());
    }
  }
}

void LungMicrobeSpawner::Spawn() {
  if (m_microbesQueue.Count() == 0) Expand();
  for (int i = 0; i < m_microbesQueue.Count(); ++i) {
    if (m_microbesQueue[i]) continue;
    m_microbesQueue.RemoveAt(i);
    break;
  }
  const int drawn = Random::Range(0, m_microbesQueue.Count());
  const Ref<LungMicrobe> microbe = m_microbesQueue[drawn];
  m_microbesQueue.RemoveAt(drawn);
  if (!microbe) return;

  m_activeMicrobes.Add(microbe);
  microbe->transform().SetLocalPosition(WithZ(m_spawnBounds * Random::InUnitCircle(), -2));
  microbe->object().SetActive(true);
  microbe->Reinitialize();
  ++m_timesSpawned;
}

void LungMicrobeSpawner::OnMicrobeKilled(Ref<LungMicrobe> microbe) {
  if (m_activeMicrobes.Remove(microbe)) StartRoutine(QueueWhenGone(microbe));
  StartSpawning();
  if (++m_timesKilled == m_totalMicrobesToSpawn) m_endRoutine = StartRoutine(Finish());
}

// One that came again while it is still vanishing would be counted, and then hidden.
Routine LungMicrobeSpawner::QueueWhenGone(Ref<LungMicrobe> microbe) {
  while (microbe && microbe->object().active()) co_yield NextFrame();
  m_microbesQueue.Add(microbe);
}

Routine LungMicrobeSpawner::Finish() {
  _bar->HideProgressBar();
  co_yield Seconds(2);
  SwitchSceneAfterGift::SwitchSceneWithGift();
}

void LungProgressBar::OnStarted() {
  if (m_microbeSpawner->totalMicrobesToSpawn() <= 0) {
    LogError(Describe(), ": the microbes have no total, so the bar can't fill");
  }
  ShowProgressBar();
}

void LungProgressBar::BarSetValue(float value) {
  const int total = m_microbeSpawner->totalMicrobesToSpawn();
  if (total <= 0) return;
  _progress += value / static_cast<float>(total);
  if (m_bar) m_bar->SetValue(_progress);
}

}  // namespace Tavimor::TreatingLungInfection
