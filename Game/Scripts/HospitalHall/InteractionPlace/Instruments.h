#pragma once

#include "Game/Scripts/DraggDropSystem/BaseDraggable.h"
#include "Game/Scripts/HospitalHall/InteractionPlace/Couch.h"
#include "engine/drawing/Effects.h"
#include "engine/interface/Text.h"

namespace Tavimor::HospitalHall {

// A tube or a cable: its picture sags between its own point and another one.
class Cord : public Component {
  SCENE(Cord, Component, _end)

 private:
  void OnLateFrame() override;

  Ref<Transform> _end;
  Vec2 _span{0};
};

// Marks the oxygen tank.
class O2 : public Component {
  SCENE(O2, Component)
};

// The oxygen mask. Once it has touched the patient on the couch it goes onto its face wherever it
// is let go; otherwise it goes back to the tank.
class Mask : public DragingObject,
             public IBeginDrag,
             public IDrag,
             public IPointerUp,
             public ITouch {
  SCENE(Mask, DragingObject, _spriteRendererRope, _curtain)

 public:
  void SetToHead();
  void SetToBalon();

 private:
  void OnStarted() override;
  void OnLateFrame() override;
  void OnBeginDrag(PointerEvent&) override;
  void OnDrag(PointerEvent& event) override;
  void OnPointerUp(PointerEvent&) override;
  void OnTouchBegan(Collider& other) override;
  void Raise(bool raised);  // over the patient, or back among the furniture
  void StopBreathing();

  Ref<SpriteRenderer> _spriteRendererRope;
  Ref<Curtain> _curtain;
  Vec3 _startPosition{0};
  Ref<Transform> _head;  // that it has touched, or sits on
  bool _isOnPatient = false;
  PlayingSound _breath;
};

// The two paddles. They can be dragged, and spring back when they are let go.
class DefibrillatorHandle : public Component {
  SCENE(DefibrillatorHandle, Component, _particle)

 public:
  DragDropSystem::IInput& Input() const { return *Get<DragDropSystem::IInput>(); }
  void PlayParticle() { _particle->Emit(1); }

 private:
  void OnStarted() override;

  Ref<Particles> _particle;  // sparks
  Tween _back;
};

// Its bar empties while the paddles are rubbed, and fills when they are let go. Behind the closed
// curtain they can't be taken.
class Defibrillator : public InteractiveObject {
  SCENE(Defibrillator, InteractiveObject, _handle, _chargeProgress, _timeCharge, _curtain)

 public:
  void StartCharger();
  void StopCharger() { _chargeProgressTween.Kill(); }
  void Discharge();
  void Enabled(bool flag);

 private:
  void OnStarted() override;

  Ref<DefibrillatorHandle> _handle;
  Ref<SpriteRenderer> _chargeProgress;  // what is used up is hidden, from the right
  float _timeCharge = 5;
  Ref<Curtain> _curtain;
  Tween _chargeProgressTween;
  DelayHandle _delay;
};

// Knows whether somebody lies on the couch, and ends a measurement when that one is taken off.
class HeartRateMonitor : public InteractiveObject {
  SCENE(HeartRateMonitor, InteractiveObject, _couch)

 public:
  bool CurrentPatient() const { return _currentPatient; }

 private:
  void OnStarted() override;
  void RemoveCharacter();

  Ref<Couch> _couch;
  bool _currentPatient = false;
};

// The screen beside it: a touch sends the clip to the patient, draws the heartbeat and shows the
// pulse.
class RateMonitor : public InteractiveObject, public IPointerDown {
  SCENE(RateMonitor, InteractiveObject, _pointOnCharacter, _cardiogram, _textRate,
        _characterConnector)

 public:
  void Deactivate();  // the screen goes dark, and the clip comes back

 private:
  void OnStarted() override { _startPosition = _characterConnector->position(); }
  void OnPointerDown(PointerEvent&) override;
  Routine Measure();
  Tween MoveClip(Vec3 to);

  Ref<Transform> _pointOnCharacter, _characterConnector;  // where the clip goes; the clip
  Ref<SpriteRenderer> _cardiogram;
  Ref<Text> _textRate;
  Vec3 _startPosition{0};
  RoutineHandle _measurement;
  Tween _moveTween, _cardiagramMove;
};

}  // namespace Tavimor::HospitalHall
