#include "Game/Scripts/Ambulance/ButtonProblem.h"

#include "Game/Scripts/Scenes.h"
#include "Game/Scripts/TouchedPatient.h"
#include "audio/AudioController.h"

namespace Tavimor::Ambulance {

// --- AnimationCycle ---

void AnimationCycle::StartCycle() {
  _pause.Cancel();
  _indexCurrentAnimation = 0;
  Play();
}

void AnimationCycle::OnDisabled() {
  _pause.Cancel();
  if (_characterAnimatorController) _characterAnimatorController->animationCallback = nullptr;
}

void AnimationCycle::Play() {
  if (!_characterAnimatorController || _animations.empty()) return;
  _indexCurrentAnimation %= _animations.size();
  _characterAnimatorController
      ->SetAnimation(_animations[_indexCurrentAnimation], Random::Range(1, 3))
      .OnComplete({this, &AnimationCycle::NextStep});
}

void AnimationCycle::NextStep() {
  ++_indexCurrentAnimation;
  _pause = After(RealSeconds(0.1f), {this, &AnimationCycle::Play});
}

// --- ButtonProblem ---

void ButtonProblem::Init(CharacterIdentifier& selectedCharacter, bool needTreatment) {
  selectedCharacter.transform().SetParent(transform());
  selectedCharacter.transform().SetLocalPosition(_positionCharacter->localPosition());
  selectedCharacter.object().SetActive(true);
  _characterAnimatorController = selectedCharacter.Get<CharacterAnimatorController>();
  SetAnimation(needTreatment);
  Character = selectedCharacter.characterType;
}

void ButtonProblem::SetAnimation(bool needTreatment) {
  _animationCycle->SetCharacter(_characterAnimatorController);
  NeedTreatment = needTreatment;
  if (!needTreatment) {
    _animationCycle->ResetAnimation();
    _animationCycle->AddAnimation(AnimatorParameters::SittingJoy);
    BlockButton();
  }
  _animationCycle->StartCycle();
}

void ButtonProblem::WaitGladly() {
  using enum AnimatorParameters;
  if (!_characterAnimatorController) return;
  _visual->object().SetActive(false);
  // Without its bubble the spot lies behind who sits there, who would take the tap.
  _characterAnimatorController->Get<TouchedPatient>()->SetEnabled(false);
  _animationCycle->ResetAnimation();
  for (const auto next : {SittingJoy, Sitting, Sitting}) _animationCycle->AddAnimation(next);
  _animationCycle->StartCycle();
}

void ButtonProblem::WaitSwitchAnimation() {
  const auto show = [this] {
    _characterAnimatorController->SetAnimation(NeedTreatment ? _animatorParameters
                                                             : AnimatorParameters::SittingJoy);
  };
  After(Seconds(static_cast<float>(Random::Range(1, 8))), {this, show});
}

void ButtonProblem::OnPointerClick(PointerEvent&) {
  if (!NeedTreatment) return;
  AudioController::PlaySound("Button - Click");
  const bool leaving = SceneSwitcher::NextScene != Scenes::None;
  SceneSwitcher::NextScene = _targetScene;
  if (!leaving) _sceneSwitcher->LoadNextScene();
}

}  // namespace Tavimor::Ambulance
