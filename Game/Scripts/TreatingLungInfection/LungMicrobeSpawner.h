#pragma once

#include "Game/Scripts/Dravellis/Utils/UnorderedList.h"
#include "Game/Scripts/TreatingLungInfection/LungMicrobe.h"
#include "Game/Scripts/UI/UISlider.h"

namespace Tavimor::TreatingLungInfection {

class LungProgressBar;

// Lets the microbes come up one after another, and gives the gift when all of them are gone. Those
// that have vanished are used again.
class LungMicrobeSpawner : public Component {
  SCENE(LungMicrobeSpawner, Component, m_selfStart, m_parent, _bar, m_spawnBounds,
        m_maxMicrobesOnScreen, m_totalMicrobesToSpawn, m_microbeRespawnRate, m_microbeTemplates,
        m_microbeParticles, Init, StartSpawning, StopSpawning, ForceSpawn)

 public:
  void Init();  // once; it also starts spawning
  void StartSpawning();
  void StopSpawning();          // one that was spawning stays stopped until it is switched off
  void ForceSpawn(int amount);  // at once, whatever the limits are

  int activeCount() const { return m_activeMicrobes.Count(); }
  int maxMicrobesOnScreen() const { return m_maxMicrobesOnScreen; }
  void SetMaxMicrobesOnScreen(int most) { m_maxMicrobesOnScreen = std::clamp(most, 2, 10); }
  int totalMicrobesToSpawn() const { return m_totalMicrobesToSpawn; }
  void SetTotalMicrobesToSpawn(int total) { m_totalMicrobesToSpawn = std::max(total, 0); }
  float microbeRespawnRate() const { return m_microbeRespawnRate; }
  void SetMicrobeRespawnRate(float rate) { m_microbeRespawnRate = std::clamp(rate, 1.0f, 10.0f); }

 private:
  void OnStarted() override;
  void OnDisabled() override;

  void Expand();
  bool CanSpawn() const;
  Routine KeepSpawning();
  void Spawn();
  void OnMicrobeKilled(Ref<LungMicrobe> microbe);
  Routine QueueWhenGone(Ref<LungMicrobe> microbe);
  Routine Finish();

  bool m_selfStart = false;
  Ref<Transform> m_parent;
  Ref<LungProgressBar> _bar;
  Vec2 m_spawnBounds{0};  // half the axes of the ellipse in which they appear, below the parent
  int m_maxMicrobesOnScreen = 5;
  int m_totalMicrobesToSpawn = 9;     // 0: they never end
  float m_microbeRespawnRate = 2.5f;  // seconds from one to the next
  std::vector<Ref<LungMicrobe>> m_microbeTemplates;
  Ref<Particles> m_microbeParticles;

  Qova::UnorderedList<Ref<LungMicrobe>> m_activeMicrobes, m_microbesQueue;  // seen; ready to come
  RoutineHandle m_spawnRoutine, m_endRoutine;
  bool m_initialized = false, m_stopped = false;
  int m_timesSpawned = 0, m_timesKilled = 0;
};

// Fills with every tap that hits, and is full with the last microbe.
class LungProgressBar : public Component {
  SCENE(LungProgressBar, Component, m_microbeSpawner, m_bar, m_showBarNode, m_hideBarNode,
        ShowProgressBar, HideProgressBar)

 public:
  void ShowProgressBar() { m_showBarNode->Do(); }
  void HideProgressBar() { m_hideBarNode->Do(); }

 private:
  void OnEnabled() override { Hear(LungMicrobe::Damaged, {this, &LungProgressBar::BarSetValue}); }
  void OnStarted() override;
  void BarSetValue(float value);

  Ref<LungMicrobeSpawner> m_microbeSpawner;
  Ref<XRay::UISlider> m_bar;  // may be none
  Ref<Doable::DoableNode> m_showBarNode, m_hideBarNode;
  float _progress = 0;
};

}  // namespace Tavimor::TreatingLungInfection
