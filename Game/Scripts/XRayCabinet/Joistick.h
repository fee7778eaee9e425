#pragma once

#include "Game/Scripts/Finger/Finger.h"
#include "Game/Scripts/XRayCabinet/Silhouettes.h"
#include "engine/physics/Physics.h"

namespace Tavimor::XRay {

// The scanner head. It hangs beside the finger, which uncovers the picture while it is held.
// Whatever its collider touches counts as the patient.
class Joistick : public Component,
                 public IPointerDown,
                 public IPointerUp,
                 public IBeginDrag,
                 public IDrag,
                 public ITouch {
  SCENE(Joistick, Component, _target, _finger, _boom, _silhuette, _wave, ShowJoistick,
        RotateJoistic, DisableJoistic)

 public:
  static inline Event<float> OnMoveJoistick;    // the progress, each physics step over the patient
  static inline Event<> OnCompleteMoveJoistic;  // it is switched off
  static inline Event<> OnTouchJoistic, OnDropJoistic, OnFirstTouchJoistic;

  void ShowJoistick();   // pops up
  void RotateJoistic();  // wiggles until it is taken
  void DisableJoistic();
  float progress() const { return _progress; }  // from 0, and on beyond 1

 private:
  void OnEnabled() override;
  void OnPointerDown(PointerEvent&) override;
  void OnBeginDrag(PointerEvent&) override;
  void OnDrag(PointerEvent& event) override;
  void OnPointerUp(PointerEvent&) override;
  void OnTouchBegan(Collider&) override { RestartFinger(); }
  void OnTouching(Collider&) override;
  void OnTouchEnded(Collider&) override;

  void NoticeFirstTouch();
  void RestartFinger();
  Routine ShowHowToScan();

  Ref<Transform> _target;  // where it rests; both ride on the tray, which may still be rolling
  Ref<Finger> _finger;
  Ref<Particles> _boom;
  Ref<Silhuette> _silhuette;
  Ref<SceneObject> _wave;  // shown over the patient
  float _progress = 0;
  bool _isIteractible = true;
  bool _isTouch = false;  // from a press until it lies over the patient
  bool _isFirstTouch = false;
  Tween sequence;  // the wiggle
  RoutineHandle _fingerRoutine;
};

// The table on which the scanner head rolls in.
class Tray : public Component {
  SCENE(Tray, Component, _targetPosition, ShowTray, HideTray)

 public:
  void ShowTray() { MoveXTo(transform(), _targetPosition->position().x, 0.5f); }
  void HideTray() { MoveXTo(transform(), _startPosition.x, 0.5f); }

 private:
  void OnEnabled() override;
  void OnStarted() override { _startPosition = transform().position(); }

  Ref<Transform> _targetPosition;
  Vec3 _startPosition{0};
};

// The lines across the screen, which scene data can light up.
class Stripes : public Component {
  SCENE(Stripes, Component, _stripesSR, SetActiveStripes)

 public:
  void SetActiveStripes() { ColourTo(*_stripesSR, Colour{1, 1, 1, 1}, 0.3f); }

 private:
  Ref<SpriteRenderer> _stripesSR;
};

}  // namespace Tavimor::XRay
