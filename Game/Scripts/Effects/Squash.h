#pragma once

namespace Tavimor {

// Answers a touch: squashed and stretched, with a little jump if it has a height. It ends at
// `rest`, its scale of rest. Complete a running one before the next.
Tween Squash(Transform& body, Vec3 rest, float jumpHeight = 0);

// Does so when it is told to.
class FunTouchItem : public Component {
  SCENE(FunTouchItem, Component, _jump, _jumpHeight, Action)

 public:
  void Action();

 protected:
  void OnStarted() override { _startScale = transform().localScale(); }

 private:
  bool _jump = false;
  float _jumpHeight = 0.16f;
  Vec3 _startScale{1};
  Tween _funTouchSequence;
};

// Does so when it is touched.
class FunTouchItemEventSystem : public FunTouchItem, public IPointerClick {
  SCENE(FunTouchItemEventSystem, FunTouchItem)

 protected:
  void OnPointerClick(PointerEvent&) override;
};

}  // namespace Tavimor
