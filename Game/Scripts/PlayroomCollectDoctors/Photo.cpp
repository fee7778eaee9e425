#include "Game/Scripts/PlayroomCollectDoctors/Photo.h"

#include "Game/Scripts/Effects/Afterimage.h"
#include "Game/Scripts/Effects/SwitchOff.h"
#include "Game/Scripts/Gifts.h"
#include "Game/Scripts/SceneSwitcher.h"
#include "Game/Scripts/Scenes.h"
#include "Game/Scripts/UI/FinalPanels.h"
#include "audio/AudioController.h"

namespace Tavimor::PlayroomCollectDoctors {

namespace {
constexpr int kBehindPatient = 9;  // an order for the photo that the patient has left
}

// --- MakePhoto ---

Routine MakePhoto::Offer() {
  co_yield Seconds(static_cast<float>(_durationshow));
  AudioController::PlayVoice("qm_hosp-51");
  _image->SetEnabled(true);
  _image->SetColour(_image->colour().WithAlpha(0));
  FadeTo(*_image, 1, 0.3f);
}

void MakePhoto::MadePhoto() {
  if (!enabled() || !_image->enabled()) return;
  SetEnabled(false);
  MoveXTo(transform(), _pointHideButton->position().x, 0.2f)
      .Eased(Ease::InBack, 2)
      .OnDone(SwitchOff(*this));
  OnMadePhoto();
}

// --- PhotoFrame ---

void PhotoFrame::OnEnabled() {
  Hear(MakePhoto::OnMadePhoto, {this, &PhotoFrame::ShowPhoto});
  Hear(SwitchSceneAfterGift::GivenUp, {this, [this] { _end.Stop(); }});  // no gift comes
}

void PhotoFrame::ShowPhoto() {
  StartRoutine(MoveOnCharacter());
  _end = StartRoutine(End());
}

Routine PhotoFrame::MoveOnCharacter() {
  const Ref<CharacterAnimatorController> patient =
      _characterSelector->characterAnimatorController();
  patient->SetAnimation(AnimatorParameters::DressReaction);
  // From its beginning, also if it is turning just now.
  patient->GetInChildren<Animator>()->Play("DressReaction");
  AudioController::PlaySound("camera flash");
  co_yield Seconds(0.5f);
  co_yield FadeTo(*_cameraFlash, 1, 0.2f);

  _home = patient->transform().position();
  patient->transform().SetParent(&_pointOnPanle->object().root());
  patient->transform().SetPosition(_pointOnPanle->position());
  patient->transform().SetAngles({0, 0, 5});
  patient->GetInChildren<Animator>()->SetSpeed(0);
  co_yield MoveYTo(transform(), _pointOnCharacter->position().y, 0.5f).Eased(Ease::OutBounce);

  FadeTo(*_cameraFlash, 0, 0.2f);
  _stars->SetActive(true);
}

Routine PhotoFrame::End() {
  SwitchSceneAfterGift::Earned();
  co_yield Seconds(5);
  _stars->SetActive(false);
  Hide();
  LeavePhoto();
  SwitchSceneAfterGift::SwitchSceneWithGift();
}

void PhotoFrame::LeavePhoto() {
  const Ref<CharacterAnimatorController> patient =
      _characterSelector->characterAnimatorController();
  Get<SpriteRenderer>()->SetOrder(kBehindPatient);
  patient->GetInChildren<Animator>()->SetSpeed(1);
  patient->SetAnimation(AnimatorParameters::Joi);
  TurnTo(patient->transform(), 0, 0.5f);
  JumpTo(patient->transform(), _home, 0.6f, 1, 0.5f);
}

// --- Buttons ---

void ButtonGroup::Close() {
  object().SetActive(false);
  for (Transform* leaving : {&transform(), &Afterimage(object(), 1)}) {
    MoveXTo(*leaving, _closePoint->position().x, 1).Eased(Ease::InOutBack);
  }
}

void PhotoButton::OnEnabled() {
  Hear(MakePhoto::OnMadePhoto, {this, &PhotoButton::MoveIn});
  Hear(PhotoAccepted, {this, &PhotoButton::MoveOut});
  Hear(SwitchSceneAfterGift::GivenUp, {this, &PhotoButton::MoveOut});
  Hear(SwitchSceneAfterGift::SwitchSceneWithGift, {this, &PhotoButton::MoveOut});
}

Routine PhotoButton::MoveOnStartPoint() {
  _pointOutScreen = transform().position();
  co_yield RealSeconds(1);
  MoveTo(transform(), _pointOnScreen->position(), 1).Eased(Ease::OutBack, 1);
}

void PhotoButton::MoveOut() {
  _isUsable = false;
  KillTweens(transform());
  MoveTo(transform(), _pointOutScreen, 0.5f).Eased(Ease::InBack, 1);
}

void AcceptButton::Click() {
  if (!_isUsable) return;
  PhotoAccepted();
  FinalPanel::ShowFinalPanel({0, 0, -5});
  After(Seconds(4), {this, [] { SceneSwitcher::FinishNGoToPrevios(); }});
}

void ResetClothes::RestartScene() {
  if (!std::exchange(_isUsable, false)) return;
  SwitchSceneAfterGift::GivenUp();
  SceneSwitcher::NextScene = Scenes::PlayroomCollectDoctors;
  SceneSwitcher::FinishScene();
}

}  // namespace Tavimor::PlayroomCollectDoctors
