#pragma once

#include "Game/Scripts/GeneralInspection/Handling.h"
#include "Game/Scripts/GeneralInspection/TemperatureCalculator.h"
#include "Game/Scripts/Items/EnableNextStep.h"
#include "Game/Scripts/PimsyHelper/PimsyHelper.h"

namespace Tavimor::GeneralInspection {

// A thing on the tray that lowers the fever. It pulses and asks for the finger when it is its turn.
class ObjectOnTray : public FeverThing, public LatePrompt {
  SCENE(ObjectOnTray, FeverThing, _temperatureCalculator, _targetSilhuette, _inactionTimer,
        SetInteractive, CompleteAction)

 public:
  static inline Event<> OnEnableNextItemOnTray;  // the current one has done its work

  void EnableAction(bool flagEnabled) override;
  void SetInteractive(bool flag) { isInteractive = flag; }
  void CompleteAction() { OnEnableNextItemOnTray(); }

 protected:
  void OnEnabled() override;
  Ref<Transform> Outline() const override { return _targetSilhuette; }
  // True once in each turn: the child has given it, and it is out of its hands.
  bool Use();
  Tween MoveToPatient() { return MoveTo(transform(), _targetSilhuette->position(), 1); }
  Tween MoveToTray() { return MoveTo(transform(), _startPoint, 1); }
  Routine ReturnAndComplete();

  Ref<TemperatureCalculator> _temperatureCalculator;
  Ref<Transform> _targetSilhuette;  // its outline at the patient
  Ref<PimsyHelperInactionTimer> _inactionTimer;

 private:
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
