#pragma once

#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/GeneralInspection/CameraController.h"
#include "Game/Scripts/GeneralInspection/MainInspectionInstruments.h"
#include "Game/Scripts/PimsyHelper/PimsyGiver.h"
#include "engine/interface/Controls.h"

namespace Tavimor::GeneralInspection {

// The room where the patient is listened to. It offers its instrument, and sends the patient on by
// what that finds. The order of its steps, each with the event that begins it, which the class
// before the colons raises:
//
//   WHAT HAPPENS                            BEGINS WITH
//   the phonendoscope on the wall pulses    (the start)
//   it is touched; the chest is shown       PhonendoscopeOnTheWall::OnPhonendoscopeOnTheWallClick
//   the monitor slides in                   CameraController::OnCompleteCameraZoom
//   the first spot shines                   MonitorController::OnMonitorEnabled
//   it has been heard; the next one shines  PhonedoZone::OnCompletePhonedoZoneProgress
//   all have been heard: is it a cough?     PhonedoZoneController::OnGetRezultsPhonedoProcess
//   the view jumps back                     PhonedoZoneController::OnCompletePhonedoProcess
//   the patient coughs, or is sent on       Phonendoscope::OnEnableNextInspectionItem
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

// The room where the temperature is taken, and a fever treated. Its steps, in the same way:
//
//   WHAT HAPPENS                      BEGINS WITH
//   the cat brings the thermometer    (the start)
//   it is in place; the cat leaves    Thermometer::OnPlaceThermometer
//   no fever: the patient is sent on  Thermometer::OnTemperatureIsNotHigh
//   a fever: three things are sought  FindObjectsMinigameController::OnEnableFindObjectsMinigame
//   one of them is found              ItemOnTable::OnRightChoise
//   the tray comes: the glass's turn  FindObjectsMinigameController::OnCompleteFindObjectsMinigame
//   the tablet's, then the towel's    ObjectOnTray::OnEnableNextItemOnTray
//   that leads to a sink, and a bowl  SinkminigameController::OnEnableSinkMinigame
//   the bowl stands below the tap     Bowl::OnBowlPlaceInBath
//   it is full, and the tap closes    Bowl::OnBowlFull, TapHandlesController::OnCloseAllHandles
//   the ice's turn, then the towel's  SinkItemsBase::OnEnableNextSinkItem
//   the towel comes back wet          SinkminigameController::OnCompleteSinkMinigame
//   it wipes the patient              TowelOnTray::OnStartSmear
//   the thermometer is put away       TowelOnTray::OnCompleteSmear
//   the patient rejoices; pills next  Thermometer::OnEnableNextInspectionItem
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
