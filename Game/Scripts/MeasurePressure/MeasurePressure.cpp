#include "Game/Scripts/MeasurePressure/MeasurePressure.h"

#include "Game/Scripts/Extensions/Extensions.h"
#include "audio/AudioController.h"

namespace Tavimor::MeasurePressure {

void MeasurePressure::OnEnabled() {
  Hear(_pressureScreen->OnShowedNumbers, {this, &MeasurePressure::Finish});
}

void MeasurePressure::OnStarted() {
  _hand->Show();
  After(RealSeconds(3), {this, [this] { _tonometer->InitTonometer(); }});
}

void MeasurePressure::OnDisabled() { _tween.Cancel(); }

void MeasurePressure::Finish() {
  AudioController::PlaySound("PatientJoi");
  SceneSwitcher::NextScene = Extensions::RandomOne(_xraySceneList);
  _tween =
      After(RealSeconds(_delaySceneSwitcher), {this, [this] { _sceneSwitcher->LoadNextScene(); }});
}

}  // namespace Tavimor::MeasurePressure
