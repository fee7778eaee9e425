#pragma once

#include "Game/Scripts/AllergyHand.h"
#include "Game/Scripts/MeasurePressure/Tonometer.h"
#include "Game/Scripts/SceneSwitcher.h"

namespace Tavimor::MeasurePressure {

// The room where the blood pressure is measured. It leads on to one of the scanners.
class MeasurePressure : public Component {
  SCENE(MeasurePressure, Component, _hand, _pressureScreen, _tonometer, _sceneSwitcher,
        _xraySceneList, _delaySceneSwitcher)

 protected:
  void OnEnabled() override;
  void OnStarted() override;
  void OnDisabled() override;

 private:
  void Finish();

  Ref<AlergyTest::AllergyHand> _hand;
  Ref<PressureScreen> _pressureScreen;
  Ref<Tonometer> _tonometer;
  Ref<SceneSwitcher> _sceneSwitcher;
  std::vector<Scenes> _xraySceneList;  // one of them is next
  float _delaySceneSwitcher = 2;       // seconds from the last number to the way out
  DelayHandle _tween;
};

}  // namespace Tavimor::MeasurePressure
