#include "Game/Scripts/HospitalHall/Floor/TransitionMinigame.h"

#include "Game/Scripts/HospitalHall/Floor/Departure.h"
#include "Game/Scripts/SceneLoader.h"
#include "audio/AudioController.h"

namespace Tavimor::HospitalHall {

void TVTRansitionButton::OnPointerClick(PointerEvent&) {
  if (!Departure::Begin()) return;
  StopPointing();
  AudioController::PlaySound("Click");
  CameraModificator& camera = *Camera::Main()->Get<CameraModificator>();
  camera.Glide(_tvCameraPoint->position(), 4, 1);
  After(Seconds(1), {this, [this] { Departure::Finish(_nextScene); }});
}

bool TransitionMinigame::OnTapped(Vec2) {
  if (!isInteractive) return false;
  AudioController::PlaySound("Click");
  if (_button) _button->PopUp();
  return true;
}

void MinigameToy::OnPointerClick(PointerEvent&) {
  if (!isInteractive || !Departure::Begin()) return;
  OnChosen();
  Get<JXT::SceneManagement::GoToSceneButton>()->Click();
}

Scenes TVHelper::GetPrevScene() { return JXT::SceneLoader::GetPreviousScene(); }

void TVHelper::OnStarted() {
  RaycastOutput::OnSomewereTouch += {this, &TVHelper::CheckIsTouch};
  if (GetPrevScene() == Scenes::InflateAmbulanceTires) StartRoutine(Hint());
}

void TVHelper::CheckIsTouch(Vec2 point) {
  if (isInteractive && RaycastOutput::OnClick<TVHelper>(point) == this &&
      !RaycastOutput::isPatientInFrontOfDoor(point)) {
    Store::SetInt(_clickTVKey, 1);
    _finger->Hide();  // the play button has its own
  }
}

Routine TVHelper::Hint() {
  while (Store::GetInt(_clickTVKey) != 1) {
    _finger->ShowThenHide(FingerAnimation::Tap, 2);
    co_yield Seconds(3);
  }
}

}  // namespace Tavimor::HospitalHall
