#pragma once

#include "Game/Scripts/Infection/Kinds.h"
#include "engine/physics/Physics.h"

// The game under the microscope.
namespace Tavimor::Infection {

// Pulses when all is found; a tap opens the game.
class Microscope : public Component, public IPointerClick, public IClickWhenCarried {
  SCENE(Microscope, Component, OnFallDown, OnDisapear)

 public:
  static inline Event<> OnEnableMicroscope;  // it has been tapped
  HintEvent OnFallDown;
  Event<> OnDisapear;

 protected:
  void OnEnabled() override;
  void OnStarted() override { _startScale = transform().localScale().x; }
  void OnPointerClick(PointerEvent&) override;

 private:
  void EnableScale();
  void DisableScale();
  void Disalble();

  Tween _sequence;
  float _startScale = 1;
  bool _isInteractive = false;
};

// Wanders from point to point until it is tapped, or touched by the needle.
class Bacteria : public Component, public IPointerClick, public IClickWhenCarried, public ITouch {
  SCENE(Bacteria, Component, boundCenter)

 public:
  static inline Event<Bacteria&> OnKillBacteria;

  void Kill();
  bool killed() const { return isGetTouch; }

 protected:
  void OnEnabled() override;
  void OnFrame() override;
  void OnDisabled() override { delayedShutdownObjectTween.Cancel(); }
  void OnPointerClick(PointerEvent&) override { Kill(); }
  void OnTouchBegan(Collider& other) override;

 private:
  float CalculateDuration();  // draws the next point
  void MoveToPoint();
  Routine ChangeScale();

  Ref<Transform> boundCenter;  // the middle of its area; its local scale is the area's size
  engine::Box bound;
  Vec2 nextPoint{0};
  float duration = 3;  // seconds for each unit of its way
  bool isGetTouch = false;
  DelayHandle delayedShutdownObjectTween;
};

// Rises with twelve bacteria, and counts them on its bar.
class TrayWithBacterias : public Component {
  SCENE(TrayWithBacterias, Component, _bacteriasHolder, _sliderRoot, _slider, _trayPoint, _finger)

 public:
  static inline Event<> OnKillTrayBecterias;  // a second after the last one

  void ScaleTray();

 protected:
  void OnEnabled() override;
  void OnLateFrame() override;

 private:
  void HideTray();
  Routine ScaleNHide();
  void ShowProgress();

  Ref<SceneObject> _bacteriasHolder, _sliderRoot;
  Maybe<SpriteRenderer> _slider;
  Ref<Transform> _trayPoint;
  Ref<Transform> _finger;  // is kept on a bacterium that lives
  int _killedBacterias = 0;
};

// Starts the tray, and tells the room when it is clean. It stays on while the game is hidden.
class TraysWithBacteriasController : public Component {
  SCENE(TraysWithBacteriasController, Component, _tray)

 public:
  static inline Event<> OnKillAllBacterias;

 protected:
  void OnEnabled() override;

 private:
  void EnableFirstTray() { _tray->ScaleTray(); }
  void ActivateNextStep() { OnKillAllBacterias(); }

  Ref<TrayWithBacterias> _tray;
};

// Puts the needle under the finger; it catches one bacterium at each press. The bacteria lie below
// it in the scene, so that a press on one of them comes here too.
class BacteriasMinigameInputController : public Component,
                                         public IPointerDown,
                                         public IDrag,
                                         public IPointerUp {
  SCENE(BacteriasMinigameInputController, Component, _colliderNeedleLayer, _colliderNeedle,
        _startPos, OnFallDown, OnDisapear)

 public:
  static inline bool _killBacteria = false;  // this press has had its bacterium
  HintEvent OnFallDown;
  Event<> OnDisapear;

  bool IsNeedle(const Collider& collider) const { return _colliderNeedle == &collider; }

 protected:
  void OnEnabled() override;
  void OnDisabled() override { OnDisapear(); }
  void OnPointerDown(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override { _colliderNeedleLayer->SetPosition(event.world()); }
  void OnPointerUp(PointerEvent&) override { _colliderNeedleLayer->SetPosition(WithZ(_startPos)); }

 private:
  Ref<Transform> _colliderNeedleLayer;
  Ref<Collider> _colliderNeedle;
  Vec2 _startPos{9.21f, -8.36f};  // where the needle rests
};

}  // namespace Tavimor::Infection
