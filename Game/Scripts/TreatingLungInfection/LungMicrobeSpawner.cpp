#include "Game/Scripts/TreatingLungInfection/LungMicrobeSpawner.h"

#include "Game/Scripts/Gifts.h"

namespace Tavimor::TreatingLungInfection {

void LungMicrobeSpawner::OnStarted() {
  if (m_selfStart) Init();
}

void LungMicrobeSpawner::ListenToDeaths() {
  LungMicrobe::Killed += {this, &LungMicrobeSpawner::OnMicrobeKilled};
}

bool LungMicrobeSpawner::ShowOne() {
  const auto microbe = m_microbes.Take(m_microbeTemplates, parent());
  if (!microbe) return false;
  microbe->SetParticles(m_microbeParticles);
  ShowAnywhere(microbe->object(), -2);
  microbe->Reinitialize();
  return true;
}

void LungMicrobeSpawner::OnMicrobeKilled(Ref<LungMicrobe> microbe) {
  m_microbes.GiveBack(*microbe);
  StartSpawning();
  if (++m_timesKilled == totalMicrobesToSpawn()) StartRoutine(Finish());
}

Routine LungMicrobeSpawner::Finish() {
  SwitchSceneAfterGift::Earned();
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
