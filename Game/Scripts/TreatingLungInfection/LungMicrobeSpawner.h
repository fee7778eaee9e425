#pragma once

#include "Game/Scripts/Pool/Stock.h"
#include "Game/Scripts/TreatingLungInfection/LungMicrobe.h"
#include "Game/Scripts/UI/UISlider.h"

namespace Tavimor::TreatingLungInfection {

class LungProgressBar;

// Lets the microbes come up one after another, and gives the gift when all of them are gone.
class LungMicrobeSpawner : public Dravellis::PacedSpawner {
  SCENE(LungMicrobeSpawner, Dravellis::PacedSpawner, m_selfStart, _bar, m_microbeTemplates,
        m_microbeParticles, Init)

 public:
  void Init() { StartSpawning(); }
  int activeCount() const override { return m_microbes.activeCount(); }

 private:
  void OnStarted() override;
  void ListenToDeaths() override;
  bool ShowOne() override;
  void OnMicrobeKilled(Ref<LungMicrobe> microbe);
  Routine Finish();

  bool m_selfStart = false;
  Ref<LungProgressBar> _bar;
  std::vector<Ref<LungMicrobe>> m_microbeTemplates;
  Ref<Particles> m_microbeParticles;
  Dravellis::Stock<LungMicrobe> m_microbes;
  int m_timesKilled = 0;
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
  Maybe<XRay::UISlider> m_bar;
  Ref<Doable::DoableNode> m_showBarNode, m_hideBarNode;
  float _progress = 0;
};

}  // namespace Tavimor::TreatingLungInfection
