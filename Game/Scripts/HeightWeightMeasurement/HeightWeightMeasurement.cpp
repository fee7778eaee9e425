#include "Game/Scripts/HeightWeightMeasurement/HeightWeightMeasurement.h"

namespace Tavimor::HeightWeightMeasurement {

void HeightWeightMeasurement::OnEnabled() {
  MeasurementRoom::OnEnabled();
  Hear(_pressureScreen->OnShowedNumbers, {this, &HeightWeightMeasurement::Finish});
}

void HeightWeightMeasurement::OnDisabled() { _leaving.Cancel(); }

void HeightWeightMeasurement::CompletedMeasurement() {
  MeasurementRoom::CompletedMeasurement();
  _pressureScreen->StartScrolling();
}

void HeightWeightMeasurement::Finish() {
  Rejoice();
  _leaving =
      After(RealSeconds(_delaySceneSwitcher), {this, [this] { _sceneSwitcher->LoadNextScene(); }});
}

}  // namespace Tavimor::HeightWeightMeasurement
