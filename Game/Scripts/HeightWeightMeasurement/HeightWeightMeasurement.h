#pragma once

#include "Game/Scripts/Measurement/MeasurementRoom.h"
#include "Game/Scripts/Measurement/PressureScreen.h"

namespace Tavimor::HeightWeightMeasurement {

// The patient steps onto the scale, the height bar comes down to its head, and the display counts
// its height and weight.
class HeightWeightMeasurement : public MeasurementRoom {
  SCENE(HeightWeightMeasurement, MeasurementRoom, _pressureScreen, _delaySceneSwitcher)

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void CompletedMeasurement() override;
  void Finish();

 private:
  Ref<MeasurePressure::PressureScreen> _pressureScreen;
  float _delaySceneSwitcher = 2;  // seconds of real time, from the end of the count
  DelayHandle _leaving;
};

}  // namespace Tavimor::HeightWeightMeasurement
