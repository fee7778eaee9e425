#pragma once

#include "Game/Scripts/InflateAmbulanceTires/Wheels.h"

namespace Tavimor::InflateAmbulanceTires {

// Comes when the bolts are in. Three taps pump, and a fourth sends it away.
class Pump : public Component, public IPointerClick, public IClickWhenCarried, public IHavePrompt {
  SCENE(Pump, Component, _delayClick, _pointOnScreen, _startPoint, _spring, _pimsy,
        _needClickOnPump)

 public:
  static inline Event<> WheelPumped;

 private:
  void OnEnabled() override { Hear(ServiceableWheel::BoltsInstalled, {this, &Pump::ActivatePump}); }
  void OnStarted() override;
  void OnPointerClick(PointerEvent&) override;
  void ActivatePump(Ref<ServiceableWheel> wheel);
  void Connect();
  Routine Pumping();
  void Leave();

  float _delayClick = 1;  // real seconds between two pumps
  Ref<Transform> _pointOnScreen, _startPoint;
  Ref<Transform> _spring;  // where the hint points
  Ref<Animator> _pimsy;
  Ref<ServiceableWheel> _serviceableWheel;
  RoutineHandle _stroke;
  bool _canPumping = false;
  int _needClickOnPump = 2;  // it pumps while this is not below 0
};

// With its wheel pumped up the ambulance drives out through the gate and off, and the gift comes.
class Ambulancecar : public Component {
  SCENE(Ambulancecar, Component, _pointOutScreen, _animator, _gate, _pointInStreet, StartEngine)

 public:
  void StartEngine() { _animator->SetEnabled(true); }

 private:
  void OnEnabled() override { Hear(Pump::WheelPumped, {this, &Ambulancecar::DriveOff}); }
  void DriveOff() { StartRoutine(StartMove()); }
  Routine StartMove();

  Ref<Transform> _pointOutScreen;
  Ref<Animator> _animator;
  Ref<Transform> _gate;           // rolls up
  Ref<Transform> _pointInStreet;  // just outside, where the ambulance is as small as this
};

}  // namespace Tavimor::InflateAmbulanceTires
