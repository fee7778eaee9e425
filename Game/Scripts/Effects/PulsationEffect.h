#pragma once

namespace Tavimor {

// Answers a touch with a squash and a little jump.
class PulsationEffect : public Component {
  SCENE(PulsationEffect, Component, _jumpHeight, OnCompleted, Pulsation)

 public:
  Event<> OnCompleted;
  void Pulsation();

 protected:
  void OnStarted() override { _startScale = transform().localScale(); }

 private:
  float _jumpHeight = 0.16f;
  Vec3 _startScale{1};
  Tween _funTouchSequence;
};

}  // namespace Tavimor
