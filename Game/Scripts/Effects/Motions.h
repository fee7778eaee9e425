#pragma once

// What scenes put on objects to keep them moving.

namespace Tavimor {

// Trembles when it is hit, weaker and weaker. It stays where it was moved last.
class ShakingTransform : public Component {
  SCENE(ShakingTransform, Component, shake_decay, shake_intensity, Shake)

 public:
  void Shake();            // nothing while it shakes
  bool isShaking = false;  // cleared, it stops

 protected:
  void OnFrame() override;

 private:
  float shake_decay = 0.003f;    // lost in each frame
  float shake_intensity = 0.2f;  // world units at the start
  float temp_shake_intensity = 0;
  Vec3 originPosition{0};
  Vec3 originRotation{0};  // degrees
};

// Slides an interface element from one place to the other, again and again. No room uses it yet.
class SlideEffect : public Component {
  SCENE(SlideEffect, Component, startDelay, duration, loopDelay, rectToMove, startAnchoredPosition,
        endAnchoredPosition)

 protected:
  void OnEnabled() override { _slide = StartRoutine(Slide()); }
  void OnDisabled() override;

 private:
  Routine Slide();

  float startDelay = 0, duration = 1, loopDelay = 0;  // seconds
  Ref<RectTransform> rectToMove;
  Vec2 startAnchoredPosition{0}, endAnchoredPosition{0};
  RoutineHandle _slide;
};

// Turns by one step, or on and on.
class Rotator : public Component {
  SCENE(Rotator, Component, _stepRotate, _timeRotation, _isContinuousRotation, _isOnEnableStarted,
        StartRotation, StopRotation)

 public:
  void StartRotation();
  void StopRotation() { KillTweens(transform()); }

 protected:
  void OnEnabled() override {
    if (_isOnEnableStarted) StartRotation();
  }
  void OnDisabled() override { _turn.Kill(); }

 private:
  float _stepRotate = 30;  // degrees
  float _timeRotation = 2;
  bool _isContinuousRotation = false, _isOnEnableStarted = false;
  Tween _turn;
};

}  // namespace Tavimor

namespace CustomShop {

// Lets a button beat twice every few seconds, also while the game is paused. Its scale of rest
// is 1. No room uses it yet.
class PulsePauseManager : public Component {
  SCENE(PulsePauseManager, Component)

 protected:
  void OnEnabled() override { _beating = StartRoutine(Beat()); }
  void OnDisabled() override;

 private:
  Routine Beat();

  RoutineHandle _beating;
  Tween _beats;
};

}  // namespace CustomShop
