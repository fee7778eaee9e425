#pragma once

#include "Game/Scripts/CameraTools.h"
#include "Game/Scripts/InflateAmbulanceTires/Bolts.h"
#include "engine/drawing/Effects.h"

namespace Tavimor::InflateAmbulanceTires {

// The flat one: a tap brings the camera close, and without its bolts it vanishes.
class BrokeWheel : public Component,
                   public IPointerClick,
                   public IClickWhenCarried,
                   public IHavePrompt {
  SCENE(BrokeWheel, Component, _cameraModificator, _particleSystem)

 public:
  static inline Event<> DismantlingHasBegun;  // the camera is there
  static inline Event<> WheelDismantlingIsComplete;

 private:
  void OnEnabled() override { Hear(TrayBolt::BoltsUnscrewed, {this, &BrokeWheel::HideWheel}); }
  void OnStarted() override;
  void OnPointerClick(PointerEvent&) override;
  void HideWheel();

  Ref<CameraModificator> _cameraModificator;
  Ref<Particles> _particleSystem;
  Vec2 _startScale{1};
  Tween _scalingTween;
  bool _isCanScale = true;
};

// The new one: it slides in, hops onto the car when it is tapped, and takes the bolts.
class ServiceableWheel : public Component,
                         public IPointerClick,
                         public IClickWhenCarried,
                         public IHavePrompt {
  SCENE(ServiceableWheel, Component, _pointsOnWheel, _startPoint, _pointOnCar, _cameraModificator,
        _animator, _parentBolts, ConnectPump, StopScaling, Disable)

 public:
  static inline Event<> WheelSet;
  static inline Event<Ref<ServiceableWheel>> BoltsInstalled;

  Animator& WheelAnimator() const { return *_animator; }
  void ConnectPump() { _animator->SetTrigger("Connect"); }
  void StopScaling() { _scalingTween.Kill(); }
  void Disable() { object().SetActive(false); }

 private:
  void OnEnabled() override;
  void OnPointerClick(PointerEvent&) override;
  void ActivateWheel();
  Routine SetOnCar();
  void SetBolt(Ref<Bolt> bolt);
  void CountArrival();

  std::vector<Ref<Transform>> _pointsOnWheel;
  Ref<Transform> _startPoint, _pointOnCar;
  Ref<CameraModificator> _cameraModificator;
  Ref<Animator> _animator;
  Ref<Transform> _parentBolts;
  size_t _indexPointOnWheel = 0;
  int _countBolts = 5;  // that have not arrived yet
  bool _isActive = false;
  Tween _scalingTween;
};

}  // namespace Tavimor::InflateAmbulanceTires
