#pragma once

#include "Game/Scripts/HospitalHall/Interaction/RaycastOutput.h"
#include "Game/Scripts/HospitalHall/Patient/PatientInputManager.h"
#include "engine/physics/Physics.h"

namespace Tavimor::HospitalHall {

class Door;

// A door that opens and closes, by the triggers "Open" and "Close" of the animator beside it.
class DoorBase : public Component {
  SCENE(DoorBase, Component, _shadowCharacter, OpenDoor)

 public:
  bool isOpen() const { return _isOpen; }
  void OpenDoor(bool open);

 private:
  Maybe<SceneObject> _shadowCharacter;  // seen while it is closed
  bool _isOpen = false;
  PlayingSound _openDoorSound, _closedDoorSound;
};

// The place in a doorway where a patient can be put down. With its object switched off, the door
// leads nowhere, and a trip that has begun is over.
class DoorInputManager : public InteractiveObject {
  SCENE(DoorInputManager, InteractiveObject, _doorPoint)

 public:
  Transform& doorPoint() const { return *_doorPoint; }  // where a patient stands in it
  const Ref<PatientInputManager>& patientInputManager() const { return _patientInputManager; }
  bool isPatientInside() const { return bool(_patientInputManager); }
  bool isOpen() const;

  bool Admits();  // a patient is held over it; the door opens if it can take one
  void SetPatient(PatientInputManager& patient);

  Event<float> OnStartTimerToSwitchScene;  // a patient is in it, and leaves after so many seconds
  Event<> OnStopTimerToSwitchScene;        // it was pulled out again

 private:
  void OnFrame() override;
  Door& door() const;

  Ref<Transform> _doorPoint;
  Ref<PatientInputManager> _patientInputManager;
};

// The door of a room; the template Hall/Door. It opens for patients that come by and for a tap. A
// patient that is left in it goes to the room.
class Door : public DoorBase, public ITouch, public ITapped {
  SCENE(Door, DoorBase, _nextScene, _nextScenes, _doorInput, _timeToSwitchScene, OpenCloseDoor)

 public:
  Scenes nextScene() const { return _nextScene; }
  bool LeadsBackFrom(Scenes scene) const;  // its own room, or one that follows that
  DoorInputManager& doorInput() const { return *_doorInput; }
  float timeToSwitchScene() const { return _timeToSwitchScene; }
  bool isInteractive() const { return _doorInput->isInteractive; }
  bool isTransitionToNextScene() const { return _doorInput->isPatientInside(); }
  void SetInteractiveTrue() { _doorInput->SetInteractiveTrue(); }
  void SetInteractiveFalse() { _doorInput->SetInteractiveFalse(); }
  void OpenCloseDoor() { OpenDoor(!isOpen()); }

  // For the patient that stands in it.
  void SwitchNextScene();         // the trip begins, or begins anew
  void FinishSceneImmediately();  // without waiting
  void StopFinishScene() { _finishScene.Stop(); }

 protected:
  virtual Scenes RoomFor(Character) const { return _nextScene; }

  Scenes _nextScene{};

 private:
  void OnTouchBegan(Collider& other) override { Pass(other, true); }
  void OnTouchEnded(Collider& other) override { Pass(other, false); }
  bool OnTapped(Vec2) override;
  bool IsFree() const { return isInteractive() && !isTransitionToNextScene(); }
  void Pass(Collider& other, bool comes);
  Routine Trip(Ref<PatientInputManager> patient);

  std::vector<Scenes> _nextScenes;  // further rooms whose patients come back here
  Ref<DoorInputManager> _doorInput;
  float _timeToSwitchScene = 2;
  RoutineHandle _finishScene;
};

// Leads to the room that makes the medicine which its patient needs; any other patient goes to the
// one that was chosen when the floor began.
class PharmacyDoor : public Door {
  SCENE(PharmacyDoor, Door)

 private:
  void OnStarted() override;
  Scenes RoomFor(Character patient) const override;
};

// The doors of the floor: all below it.
class DoorsHospitalHallHolder : public Component {
  SCENE(DoorsHospitalHallHolder, Component)

 public:
  static std::vector<Ref<Door>> doorsOnTheFloor();
  static Ref<Door> GetDoorOf(Scenes room);  // none if that lies on another floor
  static Ref<Door> GetDoorToEnterFrom();    // of the scene before this one

 private:
  void OnCreated() override;

  static inline Ref<DoorsHospitalHallHolder> s_instanse;
  std::vector<Ref<Door>> _doorsOnTheFloor;
};

// Knows the doors of all floors.
class DoorsHospitalHallSelector {
 public:
  static Scenes GetFloorOf(Scenes room);  // on which its door stands; None if it has none
};

// Shows what another object shows, in its own place and size.
class Likeness : public Component {
  SCENE(Likeness, Component, _original)

 private:
  void OnCreated() override;

  Ref<SceneObject> _original;
};

// Fills the sprite beside it from below while a patient waits in the door.
class UIDepartmentTimer : public Component {
  SCENE(UIDepartmentTimer, Component, _door)

 private:
  void OnCreated() override;
  void ShowTimer(float seconds);
  void StopTimer();

  Ref<DoorInputManager> _door;
  Tween _timerTween;
};

}  // namespace Tavimor::HospitalHall
