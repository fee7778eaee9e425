#include "Game/Scripts/UI/TransitionMinigameButton.h"

#include "Game/Scripts/SayInstead.h"
#include "Game/Scripts/SceneLock.h"

namespace Tavimor::HospitalHall {

void TransitionMinigameButton::OnStarted() {
  _goToSceneButton = Get<JXT::SceneManagement::GoToSceneButton>();
  if (_goToSceneButton) _goToSceneButton->SetEnabled(false);  // or it would take the tap again
}

void TransitionMinigameButton::OnPointerDown(PointerEvent&) {
  if (!Fingers::IsSecondPress()) Press();
}

void TransitionMinigameButton::PopUp() {
  if (!_stay) Fingers::ExpectSecondPress();
  StayUp();
  SayInstead("yellow-button");
  Attention::Take(kMove + kShown, {this, [this] { _finger->Hide(); }});
}

void TransitionMinigameButton::StayUp() {
  _scale.Kill();
  _scale = ScaleTo(transform(), 1, kMove);
  _stay.Stop();
  _stay = StartRoutine(Stay());
}

Routine TransitionMinigameButton::Stay() {
  co_yield Seconds(kMove);
  if (Attention::IsWith(*this)) _finger->Show(FingerAnimation::Tap, -1);
  co_yield Seconds(kShown);
  PopDown();
}

void TransitionMinigameButton::PopDown() {
  StopPointing();
  _scale.Kill();
  _scale = ScaleTo(transform(), 0, kMove).Eased(Ease::InQuad);  // who comes late still hits it
}

void TransitionMinigameButton::StopPointing() {
  _stay.Stop();
  _finger->Hide();
  Attention::GiveBack(*this);
}

void TransitionMinigameButton::SwitchScene() {
  if (!WayOut::Begin()) return;
  StopPointing();
  _goToSceneButton->Click();
}

}  // namespace Tavimor::HospitalHall
