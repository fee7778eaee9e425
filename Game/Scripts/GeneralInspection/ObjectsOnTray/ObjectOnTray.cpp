#include "Game/Scripts/GeneralInspection/ObjectsOnTray/ObjectOnTray.h"

#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/GeneralInspection/FindObjectMinigame/FindObjects.h"

namespace Tavimor::GeneralInspection {

// --- ObjectOnTray ---

void ObjectOnTray::OnEnabled() {
  FeverThing::OnEnabled();
  _startPoint = transform().position();
}

void ObjectOnTray::EnableAction(bool flagEnabled) {
  FeverThing::EnableAction(flagEnabled);
  if (!flagEnabled) return;
  _inactionTimer->StartTimerNEnableNextCloudItem();
  AskForPrompt(*this, 0.1f);
}

bool ObjectOnTray::Use() {
  if (!std::exchange(isInteractive, false)) return false;
  StopPulsing();
  WithdrawPrompt();
  _inactionTimer->StopTimer();
  FadeOut(_targetSilhuette->object());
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
