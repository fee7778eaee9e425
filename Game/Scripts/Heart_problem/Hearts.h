#pragma once

namespace Tavimor::HeartProblem {

// The strip with the heartbeat, which passes by again and again.
class Cardiogram : public Component {
  SCENE(Cardiogram, Component, _rightValue)

 public:
  static inline Event<> OnStepComplete;  // after each pass

 private:
  void OnEnabled() override { Movement(); }
  void OnDisabled() override { _movement.Kill(); }
  void Movement();

  float _rightValue = 4.12f;  // its local x at the end of a pass
  Tween _movement;
};

// Counts the hearts of this visit.
class HeartCalculator : public Component {
  SCENE(HeartCalculator, Component)

 public:
  static inline Event<int> OnCollectHeart;  // with the new total

  static void AddHeart(int hearts) { OnCollectHeart(_heartCount += hearts); }

 private:
  void OnCreated() override { _heartCount = 0; }

  static inline int _heartCount = 0;
};

// Counts when it is tapped, then pops.
class Heart : public Component, public IPointerClick, public IClickWhenCarried {
  SCENE(Heart, Component, _sliderPosition, MoveToSlider)

 public:
  Event<Heart&> OnHeartClick;  // it has popped

  void MoveToSlider();
  bool isPopping() const { return live() && !_isInteractive; }

 private:
  void OnEnabled() override;
  void OnDisabled() override { _scalingTween.Kill(); }
  void OnPointerClick(PointerEvent&) override;
  void Scaling();
  void Popped();

  bool _isInteractive = false;
  Maybe<Transform> _sliderPosition;
  Tween _scalingTween;
};

// Shows up to three other hearts with each pass of the strip, and sends popped ones to the bar.
class HeartsController : public Component {
  SCENE(HeartsController, Component, _hearts, _uiSlider, _finger)

 public:
  static inline Event<Heart&> OnClick;  // one has set off

 private:
  void OnEnabled() override;
  void CardiogramStepComplete();
  void OnHeartClick(Heart& heart);
  void ActivateFlyingHeart(const Transform& from);

  std::vector<Ref<Heart>> _hearts;
  Ref<Transform> _uiSlider;  // where they fly
  Ref<Transform> _finger;    // is kept on a heart that is shown
};

// The heart on the bar, which beats twice for each one that comes.
class UIHeart : public Component {
  SCENE(UIHeart, Component)

 private:
  void OnEnabled() override { Hear(HeartsController::OnClick, {this, &UIHeart::Beat}); }
  void Beat(Heart&);

  Tween sequence;
};

// The bar of the hearts; it is on the screen while the patient runs.
class UISlider : public Component {
  SCENE(UISlider, Component, _leftCenterPoint, _clipping, _maxValue)

 private:
  void OnEnabled() override;
  void OnStarted() override { _startPos = transform().position(); }
  void ShowProgress(int count);
  void MoveDown() { MoveXTo(transform(), _leftCenterPoint->position().x, 0.5f); }
  void HideSLider() { MoveXTo(transform(), _startPos.x, 0.5f); }

  Ref<Transform> _leftCenterPoint;  // where it is seen
  Ref<SpriteRenderer> _clipping;    // its fill
  int _maxValue = 5;
  Vec3 _startPos{0};
};

}  // namespace Tavimor::HeartProblem
