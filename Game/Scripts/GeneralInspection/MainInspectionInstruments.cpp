#include "Game/Scripts/GeneralInspection/MainInspectionInstruments.h"

#include "Game/Scripts/Effects/Pulse.h"
#include "audio/AudioController.h"

namespace Tavimor::GeneralInspection {

void MainInspectionInstruments::EnableAction(bool flag, bool isScale) {
  isEnabled = flag;
  if (isScale && _isScaling) {
    const float rest = transform().localScale().x;
    _tweenScale = Pulse(transform(), Vec2(rest), 0.2f * rest, _duration);
  }
  if (_inactionTimer) _inactionTimer->StartTimerNEnableNextCloudItem();
}

void MainInspectionInstruments::OnPointerClick(PointerEvent&) {
  if (!isEnabled) return;
  AudioController::PlaySound("Click");
  ClickAction(true);
  StopInactionTimer();
}

void MainInspectionInstruments::ClickAction(bool isScaleToStart) {
  if (std::exchange(_isScaling, false) && isScaleToStart) ScalingToStartValue();
  _tweenScale.Kill();
}

void MainInspectionInstruments::StopInactionTimer() {
  if (_inactionTimer) _inactionTimer->StopTimer();
}

}  // namespace Tavimor::GeneralInspection
