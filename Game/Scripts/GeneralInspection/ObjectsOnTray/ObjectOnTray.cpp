#include "Game/Scripts/GeneralInspection/ObjectsOnTray/ObjectOnTray.h"

#include "Game/Scripts/Effects/Pulse.h"
#include "Game/Scripts/GeneralInspection/FindObjectMinigame/FindObjects.h"
#include "audio/AudioController.h"

namespace Tavimor::GeneralInspection {

// --- ObjectOnTray ---

void ObjectOnTray::OnEnabled() {
  _startPoint = transform().position();
  _grip.Remember(*this);
}

void ObjectOnTray::EnableAction(bool flagEnabled) {
  isEnabled = flagEnabled;
  if (!flagEnabled) return;
  tweenScale = Pulse(transform(), Vec2(1), 0.2f, duration);
  _inactionTimer->StartTimerNEnableNextCloudItem();
  AskForPrompt(*this, 0.1f);
}

void ObjectOnTray::OnPointerDown(PointerEvent&) {
  if (_isInteracive) _grip.PickUp();
}

void ObjectOnTray::OnDrag(PointerEvent& event) {
  if (!_isInteracive) return;
  _targetSilhuette->object().SetActive(true);
  _grip.Follow(event);
}

void ObjectOnTray::OnPointerClick(PointerEvent&) {
  if (isEnabled) ClickAction();
}

void ObjectOnTray::ClickAction() {
  AudioController::PlaySound("Drop");
  ScalingToStartValue();
  tweenScale.Kill();
}

bool ObjectOnTray::Use() {
  if (!std::exchange(_isInteracive, false)) return false;
  WithdrawPrompt();
  _inactionTimer->StopTimer();
  _targetSilhuette->object().SetActive(false);
  return true;
}

Routine ObjectOnTray::ReturnAndComplete() {
  co_yield MoveToTray();
  _grip.Lower();
  CompleteAction();
}

// --- ObjectsOnTrayController ---

void ObjectsOnTrayController::OnEnabled() {
  Hear(FindObjectsMinigameController::OnCompleteFindObjectsMinigame,
       {this, &ObjectsOnTrayController::EnableItemOnTray});
  Hear(ObjectOnTray::OnEnableNextItemOnTray,
       {this, &ObjectsOnTrayController::EnableNextMasseurItem});
}

}  // namespace Tavimor::GeneralInspection
