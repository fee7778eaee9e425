#pragma once

#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/GeneralInspection/Handling.h"
#include "Game/Scripts/GeneralInspection/MainInspectionInstruments.h"
#include "Game/Scripts/UI/UISliderThermometer.h"
#include "engine/physics/Physics.h"

namespace Tavimor::GeneralInspection {

// The thermometer's outline. It hangs itself on the patient on stage, and hides until it is wanted.
class ThermometerShilhuette : public Component {
  SCENE(ThermometerShilhuette, Component, _componentNCharacterTypes, characterSelector)

 protected:
  void OnStarted() override;

 private:
  std::vector<ComponentCharacterAccordanceTransform> _componentNCharacterTypes;  // where, on whom
  Ref<CharacterSelector> characterSelector;
};

// Wherever it is let go, it flies under the patient's arm and shows the temperature.
class Thermometer : public MainInspectionInstruments,
                    public LatePrompt,
                    public IPointerDown,
                    public IDrag,
                    public IPointerUp,
                    public ITouch {
  SCENE(Thermometer, MainInspectionInstruments, thermometerShilhuette, sliderThermometer, _reading,
        findObjectsMinigame)

 public:
  static inline Event<> OnPlaceThermometer;
  static inline Event<> OnTemperatureIsNotHigh;

  void EnableAction(bool flag, bool) override;

 protected:
  void OnEnabled() override;
  void OnPointerDown(PointerEvent&) override;
  void OnDrag(PointerEvent& event) override;
  void OnPointerUp(PointerEvent&) override { PutOnPatient(); }
  void OnTouchBegan(Collider& other) override;

 private:
  void PutOnPatient();
  Routine OnCoompleteMove();
  void OnCompleteSmear() { StartRoutine(PutAway()); }
  Routine PutAway();

  Ref<ThermometerShilhuette> thermometerShilhuette;
  Ref<UISliderThermometer> sliderThermometer;
  Ref<SceneObject> _reading;             // on the thermometer itself
  Ref<SceneObject> findObjectsMinigame;  // begins the treatment of a fever
  bool isInteracive = false;
  Grip _grip;
};

}  // namespace Tavimor::GeneralInspection
