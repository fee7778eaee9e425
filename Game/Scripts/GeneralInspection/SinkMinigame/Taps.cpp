#include "Game/Scripts/GeneralInspection/SinkMinigame/Taps.h"

#include "Game/Scripts/GeneralInspection/SinkMinigame/SinkItems.h"
#include "audio/AudioController.h"

namespace Tavimor::GeneralInspection {

// --- TapHandle ---

void TapHandle::OnEnabled() {
  Hear(Bowl::OnBowlPlaceInBath, {this, &TapHandle::BowlStands});
  Hear(Bowl::OnBowlFull, {this, &TapHandle::BowlIsFull});
}

void TapHandle::OnPointerClick(PointerEvent&) {
  StopShowPrompt();
  if (!std::exchange(_isInteractive, false)) return;
  _inactionTimer->StopTimer();
  AudioController::PlaySound(_isOpen ? "TurnOffWater" : "TurnOnWater");
  if (!_isOpen) Fingers::ExpectSecondPress();
  const bool stuck = _isOpen ? _isBowlInBath && !_isBowlFull : !_isGeneralInteractive;
  if (!stuck) Turn(!_isOpen, true);
  OnClickWater();
}

void TapHandle::CloseForGood() {
  _isInteractive = false;
  Turn(false, false);
}

void TapHandle::Turn(bool open, bool interactiveAfterwards) {
  _isOpen = open;
  _turn.Kill();
  _turn = TurnTo(transform(), open ? _openState : 0, 0.5f);
  if (interactiveAfterwards) _turn.OnDone({this, [this] { _isInteractive = true; }});
}

void TapHandle::StartFingerHelper() {
  if (Get<ParametersPrompt>()) StartPrompt(*this);
}

// --- TapHandlesController ---

bool TapHandlesController::IsAllClosed() const {
  return std::ranges::none_of(tapHandles, [](const auto& handle) { return handle->IsOpen(); });
}

void TapHandlesController::CloseAllHandles() {
  for (const auto& handle : tapHandles) handle->CloseForGood();
  OnCloseAllHandles();
}

// --- WaterInSink ---

void WaterInSink::OnEnabled() {
  Hear(TapHandlesController::OnCloseAllHandles, {this, &WaterInSink::EnableWater});
  for (const auto& handle : _tapHandles)
    Hear(handle->OnClickWater, {this, &WaterInSink::EnableWater});
  Hear(AnimatorEventController::OnFinishWater, {this, &WaterInSink::FinishWater});
}

void WaterInSink::EnableWater() {
  const auto animator = _water->Get<Animator>();
  if (_handlesController->IsAllClosed()) {
    animator->SetTrigger("FinishWater");
    animator->ResetTrigger("StartWater");
    _addWater.Stop();
  } else {
    _water->SetActive(true);
    animator->SetTrigger("StartWater");
    animator->ResetTrigger("FinishWater");
    if (!_addWater) _addWater = AudioController::PlaySound("AddWater").Loops(-1);
  }
}

void WaterInSink::FinishWater() {
  if (_handlesController->IsAllClosed()) _water->SetActive(false);
}

}  // namespace Tavimor::GeneralInspection
