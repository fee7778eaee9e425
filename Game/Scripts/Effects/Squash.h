#pragma once

#include "Game/Scripts/Effects/TouchAnswers.h"

namespace Tavimor {

// Answers a touch: squashed and stretched, with a little jump if it has a height. It ends at
// `rest`, its scale of rest. Complete a running one before the next.
Tween Squash(Transform& body, Vec3 rest, float jumpHeight = 0);

// To and fro about its own point, less and less, and back to its turn of rest.
Tween Swing(Transform& body, float rest, float degrees);

// Does so when it is told to.
class FunTouchItem : public Component {
  SCENE(FunTouchItem, Component, _moves, _jump, _jumpHeight, _swing, Action)

 public:
  void Action();

 protected:
  void OnStarted() override;

 private:
  Maybe<Transform> _moves;  // a part of it that does so in its place
  bool _jump = false;
  float _jumpHeight = 0.16f;
  float _swing = 0;  // degrees to each side; with these it isn't squashed
  Vec3 _startScale{1};
  Tween _funTouchSequence;
};

// Does so when it is touched, and sounds as what it is.
class FunTouchItemEventSystem : public FunTouchItem, public IPointerClick, public IAnswersTouch {
  SCENE(FunTouchItemEventSystem, FunTouchItem, _sound)

 public:
  void AnswerTouch() override;

 protected:
  void OnPointerClick(PointerEvent&) override { AnswerTouch(); }

 private:
  std::string _sound = "Drop";
};

}  // namespace Tavimor
