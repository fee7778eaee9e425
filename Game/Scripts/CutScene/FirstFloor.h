#pragma once

#include "Game/Scripts/CutScene/Walkers.h"
#include "Game/Scripts/FingerTip/IHavePrompt.h"
#include "Game/Scripts/HospitalHall/Door/Door.h"

namespace Tavimor::CutScene {

// Lies on a door of the hall and keeps that from leading anywhere: it tells when the patient is in
// it, and closes it.
class Door : public Component {
  SCENE(Door, Component, _doorInput, _doorAnimator)

 public:
  Event<> CharacterMovedInDoor;

 private:
  void OnEnabled() override;
  void CharacterInDoor(float);

  Ref<HospitalHall::DoorInputManager> _doorInput;
  Ref<Animator> _doorAnimator;
};

// The first floor: the cat speaks, the lift opens, and the child carries the patient to the
// traumatologist's door.
class ControllerHospitalHallFirstFloorCutScene : public Component, public IHavePrompt {
  SCENE(ControllerHospitalHallFirstFloorCutScene, Component, _door, _pimsy, _pointStartPimsy,
        _patients, _movePatientToDoor, _liftDoorAnimator, _spriteRenderer)

 private:
  void OnEnabled() override;
  void OnStarted() override;
  void PutPatientInLift();
  Routine PimsyComes();
  void MoveCharacterToDoor();
  void StopPromptHelper();
  void CloseDoor();
  Routine WaitSwitchScene();

  Ref<Door> _door;
  Ref<PimsyCutSceneController> _pimsy;
  Ref<Transform> _pointStartPimsy;
  Ref<SceneObject> _patients;  // all who may come up stand below it
  Ref<ParametersPrompt> _movePatientToDoor;
  Ref<Animator> _liftDoorAnimator;
  Ref<SpriteRenderer> _spriteRenderer;  // the way to the door
  Ref<HospitalHall::PatientInputManager> _patient;
  DelayHandle _nextHint;
};

}  // namespace Tavimor::CutScene
