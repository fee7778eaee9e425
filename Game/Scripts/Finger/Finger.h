#pragma once

#include "Game/Scripts/AnimationRun.h"

namespace Tavimor {

// The gestures of the hand, each a bool of its animator.
enum class FingerAnimation {
  Idle,
  SwipeRight_Left,
  SwipeRight,
  SwipeLeft,
  Clean,
  Double_Tap,
  Point_Down,
  Point_Up,
  Point_Left,
  Point_Right,
  Shake,
  Tap,
  TapDown,
  TapUp,
  Swipe_Up,
};

using FingerAnimationCallback = AnimationCallback;

// Asks for the hand, as FingerHelper::EnableTimer takes it; the scene binds the two.
using HintEvent = Event<Ref<SceneObject>, float, float, FingerAnimation>;

// The hand that shows a gesture where a room wants it; the template Hand/Hand.
//
//   _finger->Show(FingerAnimation::Tap, 2).OnComplete({this, &Lift::HideFinger});
class Finger : public AnimationRun {
  SCENE(Finger, AnimationRun, _parameter, Hide)

 public:
  static inline Ref<Finger> m_characterAnimatorController;  // the present scene's

  // Switches it on; the callback comes after so many times, and never with -1.
  Finger& Show(FingerAnimation newParameter, int count);
  Finger& Show(int count) { return Show(_parameter, count); }
  Finger& OnComplete(FingerAnimationCallback callback);
  void ShowThenHide(FingerAnimation gesture, int count) {
    Show(gesture, count).OnComplete({this, &Finger::Hide});
  }
  void Hide();

  FingerAnimation parameter() const { return _parameter; }
  void SetParameter(FingerAnimation gesture) { _parameter = gesture; }  // of the next show

 protected:
  void OnCreated() override { m_characterAnimatorController = this; }
  void OnEnabled() override;

 private:
  FingerAnimation _parameter = FingerAnimation::Idle;
  FingerAnimation _shown = FingerAnimation::Idle;  // whose bool is on
};

}  // namespace Tavimor
