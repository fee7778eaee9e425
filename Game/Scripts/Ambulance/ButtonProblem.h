#pragma once

#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/SceneSwitcher.h"

namespace Tavimor::Ambulance {

// Lets a waiting patient play its animations in turn, each once or twice, on and on.
class AnimationCycle : public Component {
  SCENE(AnimationCycle, Component, _animations, SetCharacter)

 public:
  void SetCharacter(Ref<CharacterAnimatorController> patient) {
    _characterAnimatorController = patient;
  }
  void StartCycle();
  void ResetAnimation() { _animations.clear(); }
  void AddAnimation(AnimatorParameters animation) { _animations.push_back(animation); }

 protected:
  void OnDisabled() override;

 private:
  void Play();
  void NextStep();

  std::vector<AnimatorParameters> _animations;
  size_t _indexCurrentAnimation = 0;
  Ref<CharacterAnimatorController> _characterAnimatorController;
  DelayHandle _pause;
};

// A spot of a place where a patient waits; a tap leads to its treatment.
class ButtonProblem : public Component, public IPointerClick {
  SCENE(ButtonProblem, Component, NeedTreatment, _targetScene, _sceneSwitcher, _positionCharacter,
        _animationCycle, _animatorParameters, _visual, WaitSwitchAnimation)

 public:
  void Init(CharacterIdentifier& selectedCharacter, bool needTreatment);
  void WaitGladly();           // it doesn't ask for help, though a tap still leads there
  void WaitSwitchAnimation();  // within seven seconds the patient shows how it feels
  Scenes TargetScene() const { return _targetScene; }

  bool NeedTreatment = true;
  Tavimor::Character Character = Character::None;

 protected:
  void OnPointerClick(PointerEvent&) override;

 private:
  void SetAnimation(bool needTreatment);
  void BlockButton() { _visual->SetTint({0.2f, 0.2f, 0.2f, 1}); }

  Scenes _targetScene{};
  Ref<SceneSwitcher> _sceneSwitcher;
  Ref<Transform> _positionCharacter;  // directly below the spot
  Ref<AnimationCycle> _animationCycle;
  AnimatorParameters _animatorParameters = AnimatorParameters::SittingJoy;
  Ref<SpriteRenderer> _visual;
  Ref<CharacterAnimatorController> _characterAnimatorController;
};

}  // namespace Tavimor::Ambulance
