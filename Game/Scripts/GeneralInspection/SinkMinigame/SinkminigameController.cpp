#include "Game/Scripts/GeneralInspection/SinkMinigame/SinkminigameController.h"

#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Items/EnableNextStep.h"
#include "audio/AudioController.h"

namespace Tavimor::GeneralInspection {

// --- SinkItemsBase ---

void SinkItemsBase::OnTouchBegan(Collider& other) {
  if (_silhuette && &other.object() == &_silhuette->object()) Release(Arrival::TouchedOutline);
}

void SinkItemsBase::Release(Arrival how) {
  if (!std::exchange(isInteractive, false)) return;
  ClickAction();
  Land(how);
}

void SinkItemsBase::ClickAction() {
  FeverThing::ClickAction();
  if (_silhuette) FadeOut(_silhuette->object());
}

// --- SinkminigameController ---

void SinkminigameController::OnEnabled() {
  AudioController::PlayVoiceWithDelay(*this, "qm_hosp-83", 0.5f);
  OpenNextView();
  OnEnableSinkMinigame();
  LookAt(transform().position());
  Hear(SinkItemsBase::OnEnableNextSinkItem, {this, &SinkminigameController::EnableNextMasseurItem});
  _sinkObjects.at(_currentSinkItem)->EnableAction(true);
}

void SinkminigameController::OnDisabled() { LookAt(Vec2(0)); }

void SinkminigameController::EnableNextMasseurItem() {
  if (!EnableNextStep(_sinkObjects, _currentSinkItem)) StartRoutine(DisableMinigame());
}

Routine SinkminigameController::DisableMinigame() {
  co_yield Seconds(2);
  OpenNextView();
  object().SetActive(false);
  OnCompleteSinkMinigame();
}

}  // namespace Tavimor::GeneralInspection
