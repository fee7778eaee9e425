#pragma once

#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/GeneralInspection/CameraController.h"
#include "Game/Scripts/GeneralInspection/MainInspectionInstruments.h"
#include "Game/Scripts/PimsyHelper/PimsyGiver.h"
#include "engine/interface/Controls.h"

namespace Tavimor::GeneralInspection {

// The room where the patient is listened to. It offers its instrument, and sends the patient on by
// what that finds.
class GeneralInspectionController : public Component {
  SCENE(GeneralInspectionController, Component, masseurItems, instrumentsOnTray, instrumentsOnTable,
        _characterSelector, _scaleStartInstrument)

 protected:
  void OnEnabled() override;
  void OnStarted() override;
  void SetNeed(Need satisfied, Need next) const;
  void SendOn(Need satisfied, Need next) const;  // to another examination

 private:
  void EnableInstrumentsOnTray();
  void EnableNextMasseurItem(bool isPassInspection, Recipe recipe);
  void HasCoughed();

  // This room's instruments, nothing of the masseur's; the first one is offered.
  std::vector<Ref<MainInspectionInstruments>> masseurItems;
  Maybe<SceneObject> instrumentsOnTray, instrumentsOnTable;  // of the fever's treatment, else none
  Ref<CharacterSelector> _characterSelector;
  bool _scaleStartInstrument = true;  // the instrument pulses
};

// The room where the temperature is taken. The cat brings the thermometer.
class GeneralInspectionControllerThermometer : public GeneralInspectionController {
  SCENE(GeneralInspectionControllerThermometer, GeneralInspectionController, _pimsyGiver,
        _cameraController)

 protected:
  void OnEnabled() override;
  void OnStarted() override;

 private:
  void ExitPimsyGiver();
  void EmableTredmilTest() { SendOn(Need::Thermometer, Need::HeartProblem); }

  Ref<PimsyGiver> _pimsyGiver;
  Ref<CameraController> _cameraController;
};

// Lets the button beside it leave for the scene that has been chosen, with the patient noted for
// the pharmacy. No room uses it yet.
class UIDirectingButton : public Component {
  SCENE(UIDirectingButton, Component)

 protected:
  void OnEnabled() override {
    Hear(Get<Button>()->OnClick, {this, &UIDirectingButton::SwitchToScene});
  }

 private:
  void SwitchToScene();
};

}  // namespace Tavimor::GeneralInspection
