#pragma once

#include "Game/Scripts/DentistCabinet/MicrobeS/MicrobeSpawner.h"
#include "engine/drawing/Effects.h"
#include "engine/physics/Physics.h"

// A microbe for the instruments of the panels: a stream wears it down, a drop pops it. It has no
// health until it is told to Init or Reinitialize.
class Microbe : public Component, public ITouch {
  SCENE(Microbe, Component, _health, _stars, m_renderers, _tagTrigger, _otherTagTrigger,
        _nextMicrobe, _spot, Reinitialize, Death)

 public:
  static inline Event<> OnDeathMicrobe;

  void Init(Ref<Particles> stars);
  void Reinitialize();
  void SetOrder(const std::string& layer, int order);
  void Death();

 private:
  void OnCreated() override;
  void OnTouchBegan(Collider& other) override;
  void OnTouching(Collider& other) override;
  void SetLoose(bool loose);  // it moves about, and can be hit
  Routine Shake();
  Routine Pop();

  float _health = 0, m_currentHealth = 0;
  Ref<Particles> _stars;
  std::vector<Ref<SpriteRenderer>> m_renderers;
  std::string _tagTrigger, _otherTagTrigger;  // of the stream, and of the drop; each may be empty
  Maybe<SceneObject> _nextMicrobe;            // comes when it dies
  Ref<SpriteRenderer> _spot;                  // the drop's stain
  RoutineHandle m_shakeRoutine;
  Tween m_animationTween;
};

// Keeps its body wandering, never fast and never at rest.
class MicrobeArea : public Component, public IHit {
  SCENE(MicrobeArea, Component, FixedForse)

 public:
  void FixedForse(float power) { Get<Body>()->Push(Vec2(power)); }

 private:
  void OnEnabled() override { PushAnyWay(); }
  void OnHit(const Hit&) override { PushAnyWay(); }
  void OnPhysicsStep() override;
  void PushAnyWay();
};

// Lets scene data tell a cloud's animator of hits and of its end.
class SmellAnimationController : public Component {
  SCENE(SmellAnimationController, Component, _anim, _delayReset, HitAnimation, DeadAnimation,
        ResetHitAnimation)

 public:
  void HitAnimation();
  void DeadAnimation();
  void ResetHitAnimation() { _anim->ResetTrigger("Hit"); }

 private:
  void OnDisabled() override { _reset.Cancel(); }

  Ref<Animator> _anim;
  float _delayReset = 1;  // real seconds
  DelayHandle _reset;
};
