#pragma once

#include "Game/Scripts/FingerTip/IHavePrompt.h"
#include "engine/drawing/Effects.h"

namespace Tavimor::MeasurePressure {

// What the child uses of the tonometer. While it is its turn it glows; then one tap is enough.
class TonometerItem : public Component,
                      public IPointerClick,
                      public IClickWhenCarried,
                      public IHavePrompt {
  SCENE(TonometerItem, Component, OnClick, _jumpHeight, _stars, _glow)

 public:
  Event<> OnClick;  // used, when it was its turn
  void Use();       // if it is its turn

 protected:
  void OnStarted() override { _startScale = transform().localScale(); }
  void OnPointerClick(PointerEvent&) override { Use(); }
  virtual void Action();
  void SetActive(bool active);
  void Jump(engine::Action<> landed);

 private:
  float _jumpHeight = 0.16f;
  Ref<Particles> _stars;
  Ref<SceneObject> _glow;
  Vec3 _startScale{1};
  bool _isActive = false;
  Tween _funTouchSequence;
};

// One half of the cuff. Tapped, it moves to the arm and lies closed around it.
class TonometerPart : public TonometerItem {
  SCENE(TonometerPart, TonometerItem, _humanclosedPart, _animalClosedPart, DisableClosedPart)

 public:
  void Activate(bool isAnimal);
  void PulsationEffect(engine::Action<> nextAction = {}) { Jump(std::move(nextAction)); }
  void DisableClosedPart() { _closedPart->SetActive(false); }

 protected:
  void OnStarted() override;
  void Action() override;

 private:
  Ref<SceneObject> _humanclosedPart, _animalClosedPart;  // around a doll's arm, and an animal's
  Ref<SceneObject> _closedPart;                          // around this patient's
  Ref<SpriteRenderer> _sprite;
};

// The rubber pear that pumps up the cuff. It jumps again and again until it is squeezed.
class TonometerPear : public TonometerItem {
  SCENE(TonometerPear, TonometerItem, _anim)

 public:
  void PulsationEffect();  // jumps, and can be squeezed from then on
  void Activate();
  void DeActivate();

 protected:
  void Action() override;
  void OnDisabled() override { _tween.Cancel(); }

 private:
  void StopJumping();

  Ref<Animator> _anim;
  DelayHandle _tween;       // to the next jump
  bool _isJumping = false;  // until it is squeezed; a jump that has begun is finished all the same
  bool _isHelper = false;   // the finger has been asked for, which is done once
};

}  // namespace Tavimor::MeasurePressure
