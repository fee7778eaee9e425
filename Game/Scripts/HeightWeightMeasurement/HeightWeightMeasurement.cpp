#include "Game/Scripts/HeightWeightMeasurement/HeightWeightMeasurement.h"

namespace Tavimor::HeightWeightMeasurement {

void HeightWeightMeasurement::OnEnabled() {
  MeasurementRoom::OnEnabled();
  _pressureScreen->OnShowedNumbers += {this, &HeightWeightMeasurement::Finish};
}

void HeightWeightMeasurement::OnDisabled() {
  MeasurementRoom::OnDisabled();
  if (_pressureScreen) {
    _pressureScreen->OnShowedNumbers -= {this, &HeightWeightMeasurement::Finish};
  }
  _leaving.Cancel();
}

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
