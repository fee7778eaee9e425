#pragma once

#include "Game/Scripts/UI/UISliderThermometer.h"

namespace Tavimor::GeneralInspection {

// Chooses the patient's temperature for this visit, and lowers it with each treatment.
class TemperatureCalculator : public Component {
  SCENE(TemperatureCalculator, Component, sliderThermometer)

 public:
  enum class Mode { ByPatient, High, VeryHigh };  // by patient: normal or high

  static inline float valueTemperature = 0;  // degrees
  static inline bool isHigh = false;

  void ChoseTempeature(Mode mode);
  void DecreaseTemperature();  // three times bring it to 37

 protected:
  void OnEnabled() override;

 private:
  // Every other visit finds a very high one, beginning with the first.
  static inline Mode _lastTemperature = Mode::ByPatient;

  Ref<UISliderThermometer> sliderThermometer;
  float pointToDecrease = 0;
};

// Hides the gauge during the two games. It lies on another object than the gauge.
class UISliderTermometerController : public Component {
  SCENE(UISliderTermometerController, Component, sliderThermometer)

 protected:
  void OnEnabled() override;

 private:
  void EnableSliderTermometer() { sliderThermometer->object().SetActive(true); }
  void DisableSliderTermometer() { sliderThermometer->object().SetActive(false); }

  Ref<UISliderThermometer> sliderThermometer;
};

}  // namespace Tavimor::GeneralInspection
