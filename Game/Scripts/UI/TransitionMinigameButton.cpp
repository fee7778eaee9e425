#include "Game/Scripts/UI/TransitionMinigameButton.h"

#include "Game/Scripts/SceneLock.h"

namespace Tavimor::HospitalHall {

void TransitionMinigameButton::OnStarted() {
  _goToSceneButton = Get<JXT::SceneManagement::GoToSceneButton>();
  if (_goToSceneButton) _goToSceneButton->SetEnabled(false);  // or it would take the tap again
}

void TransitionMinigameButton::PopUp() {
  _scale.Kill();
  _scale = ScaleTo(transform(), 1, 1);
  _popDown.Cancel();
  _popDown = After(Seconds(2), {this, &TransitionMinigameButton::PopDown});
}

void TransitionMinigameButton::PopDown() {
  _scale.Kill();
  _scale = ScaleTo(transform(), 0, 1);
}

void TransitionMinigameButton::SwitchScene() {
  if (!WayOut::Begin()) return;
  _popDown.Cancel();
  _goToSceneButton->Click();
}

}  // namespace Tavimor::HospitalHall
