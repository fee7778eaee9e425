#pragma once

#include "Game/Scripts/AnimationRun.h"

namespace Tavimor {

// What the patients can do. Each is a bool of their animators.
enum class AnimatorParameters {
  None,
  Idle,
  Walk,
  Sitting,
  Joi,
  OnBack,
  DrinkingWater,
  Cough,
  CoughOnBack,
  SittingInjury,
  SittingBurn,
  Itch,
  SittingJoy,
  SittingSplinter,
  TakePill,
  Run,
  SittingTraumatizeFinger,
  DressIdle,
  DressReaction,
  Say,
  Say2,
  Hello,
  StandingBruise,
  Skating,
  SkatingFall,
  Eating,
  Choke,
  StandEating,
  StandDrink,
  SittingEating,
  SittingDrink,
  SittingDrinkEmptyHand,
  StandDrinkEmptyHand,
  SittingDrinkTea,
  OnBackFlip,
  WalkRobe,
  ShowFirst,
  ShowSecond,
  ShowThird,
  IdleFirst,
  IdleSecond,
  IdleThird,
  HideFirst,
  HideSecond,
  HideThird,
  HoldUp,
};

// Plays a patient's animations:
//
//   patient->SetAnimation(AnimatorParameters::Joi, 2).OnComplete({this, &Urn::Open});
class CharacterAnimatorController : public AnimationRun {
  SCENE(CharacterAnimatorController, AnimationRun, _parameter, OnChangeAnimation)

 public:
  Event<AnimatorParameters> OnChangeAnimation;  // also when the same one begins anew

  // The callback comes when its clip has run so many times.
  CharacterAnimatorController& SetAnimation(AnimatorParameters newParameter, int countOfClips = 1);
  CharacterAnimatorController& OnComplete(AnimationCallback callback);

  AnimatorParameters parameter() const { return _parameter; }
  AnimatorParameters GetPrevParameter() const { return _prevParameter; }

 protected:
  void OnEnabled() override;

 private:
  AnimatorParameters _parameter = AnimatorParameters::Idle;
  AnimatorParameters _prevParameter = AnimatorParameters::Idle;
};

}  // namespace Tavimor
