#pragma once

#include "Game/Scripts/GeneralInspection/Handling.h"
#include "Game/Scripts/GeneralInspection/TemperatureCalculator.h"
#include "Game/Scripts/Items/EnableNextStep.h"
#include "Game/Scripts/PimsyHelper/PimsyHelper.h"

namespace Tavimor::GeneralInspection {

// A thing on the tray that lowers the fever. It pulses and asks for the finger when it is its turn.
class ObjectOnTray : public Component,
                     public LatePrompt,
                     public IPointerDown,
                     public IDrag,
                     public IPointerClick {
  SCENE(ObjectOnTray, Component, _temperatureCalculator, _targetSilhuette, _inactionTimer, duration,
        SetInteractive, ScalingToStartValue, CompleteAction)

 public:
  static inline Event<> OnEnableNextItemOnTray;  // the current one has done its work

  virtual void EnableAction(bool flagEnabled);
  void SetInteractive(bool flag) { _isInteracive = flag; }
  void ScalingToStartValue() { ScaleTo(transform(), 1, duration); }
  void CompleteAction() { OnEnableNextItemOnTray(); }

 protected:
  void OnEnabled() override;
  void OnPointerDown(PointerEvent&) override;
  void OnDrag(PointerEvent& event) override;
  void OnPointerClick(PointerEvent&) override;
  virtual void ClickAction();
  // True once in each turn: the child has given it, and it is out of its hands.
  bool Use();
  Tween MoveToPatient() { return MoveTo(transform(), _targetSilhuette->position(), 1); }
  Tween MoveToTray() { return MoveTo(transform(), _startPoint, 1); }
  Routine ReturnAndComplete();

  Ref<TemperatureCalculator> _temperatureCalculator;
  Ref<Transform> _targetSilhuette;  // its outline at the patient, shown while it is dragged
  Ref<PimsyHelperInactionTimer> _inactionTimer;
  bool isEnabled = false;      // it is its turn
  bool _isInteracive = false;  // it can be taken
  Grip _grip;

 private:
  float duration = 1;  // of growing, and of shrinking back
  Tween tweenScale;
  Vec3 _startPoint{0};
};

// Gives the things on the tray their turns, once they have been found. It must be active by then,
// so it does not lie on the tray.
class ObjectsOnTrayController : public Component {
  SCENE(ObjectsOnTrayController, Component, objectsOnTray)

 protected:
  void OnEnabled() override;

 private:
  void EnableItemOnTray() { objectsOnTray.at(currentItemOnTrayIndex)->EnableAction(true); }
  void EnableNextMasseurItem() { EnableNextStep(objectsOnTray, currentItemOnTrayIndex); }

  std::vector<Ref<ObjectOnTray>> objectsOnTray;  // the towel is last
  size_t currentItemOnTrayIndex = 0;
};

}  // namespace Tavimor::GeneralInspection
