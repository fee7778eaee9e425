#pragma once

namespace Tavimor {

// Draws the eye to its object: pauses, and pulses twice, again and again.
class PulsingBase : public Component {
  SCENE(PulsingBase, Component, _duration, _strength, _delay, _startCustomScale, OnStartPulsation,
        OnStepCompletePulsation, Stop)

 public:
  Event<> OnStartPulsation;         // a pulse begins
  Event<> OnStepCompletePulsation;  // it has grown, or shrunk back
  void Stop() { _sequence.Kill(); }

 protected:
  void OnDisabled() override;
  // One cycle, after `pause` seconds if each one begins with a pause.
  Sequence Cycle(float pause = 0);

  float _duration = 0.3f;  // of growing, and of shrinking back
  float _strength = 0.1f;
  float _delay = 1;
  Tween _sequence;

 private:
  Vec3 _startCustomScale{-1};  // the scale of rest, if its z is 0 or more
  std::optional<Vec2> _startScale;
};

class Pulsing : public PulsingBase {
  SCENE(Pulsing, PulsingBase, isOnEnable, PlayPulsing)

 public:
  void PlayPulsing();
  bool isOnEnable = true;

 protected:
  void OnEnabled() override {
    if (isOnEnable) PlayPulsing();
  }
};

// Goes on while the game is paused, and pauses before every cycle. No room uses it yet.
class PulsingUnscaledTime : public PulsingBase {
  SCENE(PulsingUnscaledTime, PulsingBase)

 protected:
  void OnEnabled() override;
};

// Begins later, and stays as it is when it is switched off. No room uses it yet.
class Ripple : public PulsingBase {
  SCENE(Ripple, PulsingBase, _startDelay)

 protected:
  void OnEnabled() override { _start = StartRoutine(Begin()); }
  void OnDisabled() override;

 private:
  Routine Begin();

  float _startDelay = 0;
  RoutineHandle _start;
};

}  // namespace Tavimor
