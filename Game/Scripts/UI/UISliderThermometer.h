#pragma once

#include "engine/Engine.h"
#include "engine/interface/Canvas.h"

namespace Tavimor::GeneralInspection {

// The large thermometer at the top of the screen, from 34 to 41 degrees, with the slider beside it;
// "Gauge" in the template Rooms/Temperature.
class UISliderThermometer : public Component {
  SCENE(UISliderThermometer, Component, _imageFill, _green, _yellow, _red, _topCenterPoint,
        _onPatient, ShowTemperatutre)

 public:
  // It comes into view, and its column runs to so many degrees.
  void ShowTemperatutre(float valueTemperature);

 private:
  void Arrive();
  void ShowShare(float share);

  Ref<Image> _imageFill;
  Colour _green, _yellow, _red;  // well, a fever, a high fever
  Ref<Transform> _topCenterPoint;
  Maybe<Transform> _onPatient;  // the column of the small one under its arm
  Colour _colour;               // that it has, or is about to have
  Tween _column, _fade;
};

}  // namespace Tavimor::GeneralInspection
