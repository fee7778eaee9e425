#pragma once

#include "Game/Scripts/GameEnums.h"
#include "Game/Scripts/PimsyHelper/PimsyHelper.h"

namespace Tavimor::GeneralInspection {

// An instrument of the general inspection. It pulses from when it is its turn until it is used.
class MainInspectionInstruments : public Component, public IPointerClick {
  SCENE(MainInspectionInstruments, Component, _inactionTimer, _isScaling, _duration,
        ScalingToStartValue)

 public:
  // The examination is over: whether it has found what a recipe helps against, and which one.
  static inline Event<bool, Recipe> OnEnableNextInspectionItem;

  virtual void EnableAction(bool flag, bool isScale);
  void ScalingToStartValue() { ScaleTo(transform(), 1, _duration); }

 protected:
  void OnPointerClick(PointerEvent&) override;
  virtual void ClickAction(bool isScaleToStart);
  void StopInactionTimer();

 private:
  Maybe<PimsyHelperInactionTimer> _inactionTimer;
  bool isEnabled = false;  // it answers clicks
  bool _isScaling = true;  // not used yet
  float _duration = 1;     // of growing, and of shrinking back
  Tween _tweenScale;
};

}  // namespace Tavimor::GeneralInspection
