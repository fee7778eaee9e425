#pragma once

#include "Game/Scripts/Doable/DoableNode.h"
#include "Game/Scripts/Dravellis/Data/DentistTask.h"
#include "Game/Scripts/HospitalHall/Door/Door.h"

namespace Tavimor::HospitalHall {

// Offers the dentist's visits while a patient stands in its door; the template Hall/DentistVisits.
// The choice of one takes the patient there at once.
class DentistDoorHelper : public Component {
  SCENE(DentistDoorHelper, Component, _dentistDoorManager, _dentistDoor, _showNode, _hideNode)

 public:
  void ShowHelper();
  void HideHelper();
  void DoorSwitchNextScene();

 private:
  void OnEnabled() override;

  Ref<DoorInputManager> _dentistDoorManager;
  Ref<Door> _dentistDoor;
  Ref<Doable::DoableNode> _showNode, _hideNode;
  bool _isActive = false;
  DelayHandle _showing;
};

// One of those visits.
class DentistDoorHelperButton : public Component, public IPointerDown {
  SCENE(DentistDoorHelperButton, Component, _task)

 public:
  static inline Event<> OnClick;

 private:
  void OnPointerDown(PointerEvent&) override;
  void OnDisabled() override { _tween.Kill(); }

  std::shared_ptr<::Dravellis::DentistTask> _task;
  Tween _tween;
};

}  // namespace Tavimor::HospitalHall
