#pragma once

#include "Game/Scripts/HospitalHall/Floor/FloorStart.h"
#include "Game/Scripts/HospitalHall/Interaction/Sounds.h"
#include "Game/Scripts/HospitalHall/Patient/Cloud.h"
#include "Game/Scripts/HospitalHall/Patient/PatientInputManager.h"

namespace Tavimor::HospitalHall {

class Door;

// A patient of the hall. When a floor begins it comes from where it was left: out of the lift, out
// of a door, or it waits in the row. The template Hall/Patients has them all.
class Patient : public Component {
  SCENE(Patient, Component, cloud, _cloudButton, _hasWalk)

 public:
  static constexpr float kWalkingSpeed = 4;  // units a second

  Character character() const { return _patientInputManager->character(); }
  PatientInputManager& patientInputManager() const { return *_patientInputManager; }
  PatientState& patientState() const { return _patientInputManager->patientState(); }
  CharacterAnimatorController& animator() const { return _patientInputManager->animator(); }
  // Well, not being discharged, and neither on its way through a door nor in the lift.
  bool IsFree() const;
  bool IsWaiting() const;  // within the child's reach: not in the row, the lift or a doorway
  bool HasWalk() const { return _hasWalk; }  // the others are moved as they stand
  bool IsInTutorial() const { return _cloudButton && _cloudButton->isInTutorial(); }
  bool IsSeenIn(Box area) const;  // it, or what it thinks of, while it stands on the floor

  // It is cured, and comes out on the ground floor, when the one that is being seen off has gone.
  static bool WaitsInLift(Character character);

  void PlacePatient();
  void PlaceToReception();  // out of the row, with its need in its cloud
  void PlaceAt(Vec3 spot);  // the same, there
  void StayInLift();        // the lift leaves again as it steps out, or just after that
  void MoveUpInLift();      // another one has gone home; whose turn it is comes out
  void ComeOutOfLift();     // as if it had just arrived
  void PlayTutorial();      // the finger on its cloud's button, until the child knows it
  void PointAtButton(bool shown);
  void SetSortingLayer(int order) { Get<SortingGroup>()->SetOrder(order); }
  void StartWalking();
  void Wave(bool waves);  // with the paw that carries no medicine, also while it walks
  // In a straight line, at an even pace.
  Tween WalkTo(Vec3 point, float seconds);
  Tween WalkAtSpeed(Vec3 point, float speed = kWalkingSpeed);
  Routine WalkToLift();     // and on to the pharmacy
  void GoInto(Door& door);  // up from the row if it stands out of view

  Ref<Cloud> cloud;

  // Who was cured: it begins to come out of the lift; it is out; it has reached the reception.
  Event<> OnStartDischarging;
  Event<Ref<Patient>> OnDischarge;
  static inline Event<> OnEndDischarging;
  static inline Event<> OnPlaceOnReception;  // an ill one is back, and finds no door
  static inline Event<> OnWalkForPaper;
  static inline Event<Ref<Patient>> OnGivePaper;
  Event<Ref<PatientState>> OnSetAnimation;  // it has taken the pose of its place

 private:
  int StartOrder() const override { return kPlacePatients; }
  void OnCreated() override;
  void OnStarted() override;
  void SwitchAnimation();
  void SwitchLayer();
  void SwitchSound(AnimatorParameters animation);
  void ComeBackWithoutDoor();
  Vec3 PlaceInLift() const;
  Routine EnterFromLift();
  Routine EnterFromDoor(Ref<Door> door);
  void StandIn(PatientPosition place, Vec3 point, float scale);
  Routine StepOut();
  Routine WalkToReception();

  Maybe<PatientCloudButton> _cloudButton;
  bool _hasWalk = false;
  Ref<PatientInputManager> _patientInputManager;
  RoutineHandle _entry;
  Footsteps _footsteps;
};

// The patients of the floor, in the order in which they fall ill: another one each time.
class CharacterHolder : public Component {
  SCENE(CharacterHolder, Component, _characterIdentifiers)

 public:
  static inline Ref<CharacterHolder> s_instance;

  const std::vector<Ref<CharacterIdentifier>>& characterIdentifiers() const {
    return _characterIdentifiers;
  }
  template <class T>
  std::vector<Ref<T>> All() const {  // of those that have one
    std::vector<Ref<T>> all;
    for (const auto& each : _characterIdentifiers) {
      if (const auto found = each->Get<T>()) all.push_back(found);
    }
    return all;
  }

  // Who was last sent somewhere when the floor began; none if that one is not here.
  const Ref<CharacterIdentifier>& selectedCharacter() const { return _selectedCharacter; }
  Character GetCurrentCharacter() const;
  static Character GetCharacterStatic();

 private:
  int StartOrder() const override { return kListPatients; }
  void OnCreated() override;
  bool HasJustHadItsTurn(const CharacterIdentifier& patient) const;

  std::vector<Ref<CharacterIdentifier>> _characterIdentifiers;  // all below it if it names none
  Ref<CharacterIdentifier> _selectedCharacter;
};

// Of the floor's patients, or of those; whom the child has taken out of the row comes last. None if
// all are taken.
Ref<Patient> FirstFree(const std::vector<Ref<CharacterIdentifier>>& candidates =
                           CharacterHolder::s_instance->characterIdentifiers());
// One that was ill before the floor began, and came neither by lift nor through a door.
Ref<Patient> StillIllInTheRow();

// The nearest x in the view at which a patient would hide none that stands there; x if there is
// none.
float FreeFloorNear(float x);
float FreeFloorNear(float x, Box view);  // in another view than the present one
Vec3 FreeFloorAt(Vec3 spot);             // in the view that has the spot in its middle

// Remembers to which floor the lift takes its patient, if that is ill. Nobody asks for it yet.
class PatientFloorSaver : public Component {
  SCENE(PatientFloorSaver, Component)

 private:
  void OnCreated() override;
  void Save(Scenes floor);
};

// Of the boxes beside it, and of those of its ears, which only fingers feel, the first is on while
// its patient is upright, the others while it lies.
class ColliderEnabler : public Component {
  SCENE(ColliderEnabler, Component, _ears)

 private:
  void OnCreated() override;
  void Switch(Ref<PatientState> state);

  Ref<SceneObject> _ears;
};

// Tells when its patient is let go in a doorway. No room uses it yet.
class PatientInDoorChecker : public Component, public IPointerUp {
  SCENE(PatientInDoorChecker, Component, _patientState, CharcterInDoor)

 public:
  Event<> CharcterInDoor;

 private:
  void OnPointerUp(PointerEvent&) override {
    if (_patientState->patientPlace() == PatientPosition::InDoor) CharcterInDoor();
  }

  Ref<PatientState> _patientState;
};

}  // namespace Tavimor::HospitalHall
