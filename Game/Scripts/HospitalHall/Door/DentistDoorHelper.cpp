#include "Game/Scripts/HospitalHall/Door/DentistDoorHelper.h"

#include "audio/AudioController.h"

namespace Tavimor::HospitalHall {

void DentistDoorHelper::OnEnabled() {
  Hear(_dentistDoorManager->OnStartTimerToSwitchScene, {this, &DentistDoorHelper::ShowHelper});
  Hear(_dentistDoorManager->OnStopTimerToSwitchScene, {this, &DentistDoorHelper::HideHelper});
  Hear(DentistDoorHelperButton::OnClick, {this, &DentistDoorHelper::DoorSwitchNextScene});
}

void DentistDoorHelper::ShowHelper() {
  _isActive = true;
  _showing.Cancel();
  _showing = After(Seconds(0.1f), {this, [this] { _showNode->Do(); }});
}

void DentistDoorHelper::HideHelper() {
  _isActive = false;
  _showing.Cancel();
  _showNode->Cancel();
  _hideNode->Do();
}

void DentistDoorHelper::DoorSwitchNextScene() {
  if (_isActive) _dentistDoor->FinishSceneImmediately();
}

void DentistDoorHelperButton::OnPointerDown(PointerEvent&) {
  ::Dravellis::DentistTask::Select(_task);
  AudioController::PlaySound("Button - Click", JXT::StreamGroup::FX, 0.8f);
  if (!_tween) {
    _tween = Sequence(this)
                 .Then(ScaleTo(transform(), {1.25f, 1.25f, 1}, 0.15f))
                 .Then(ScaleTo(transform(), {1.1f, 1.1f, 1}, 0.15f));
  }
  OnClick();
}

}  // namespace Tavimor::HospitalHall
