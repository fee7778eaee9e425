#pragma once

#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/DraggDropSystem/IInput.h"
#include "Game/Scripts/HospitalHall/Interaction/InteractiveObject.h"
#include "Game/Scripts/HospitalHall/Patient/PatientState.h"
#include "audio/PlayingSound.h"
#include "engine/physics/Physics.h"

namespace Tavimor::HospitalHall {

class DoorInputManager;
class Lift;
class Table;

// Lets the child carry a patient, and settles it where it is let go: in the row, the lift or a
// doorway, on a sofa or the couch, behind a table, or else on the floor.
class PatientInputManager : public DragingObject,
                            public DragDropSystem::IInput,
                            public IBeginDrag,
                            public ITouch {
  SCENE(PatientInputManager, DragingObject, characterScaleOnHolder, InteractiveSwitcher,
        ReturnToRow)

 public:
  CharacterIdentifier& characterIdentifier() const { return *_characterIdentifier; }
  Character character() const { return _characterIdentifier->characterType; }
  PatientState& patientState() const { return *_patientState; }
  PatientPosition place() const { return _patientState->patientPlace(); }
  CharacterAnimatorController& animator() const { return *_animator; }
  bool touchable() const { return isInteractive && !isBusy; }
  bool isItsTurn() const override {  // nor does one wait for who falls into its place at a table
    return DragingObject::isItsTurn() || place() == PatientPosition::BehindTheTable;
  }
  // If it is ill, only at its own room's door, or the lift that leads there, and then for good.
  float waitsHere() const override;

  using DragingObject::MoveToFloor;
  void MoveToFloor();  // leaves the finger and falls, beside whoever stands there; not from the row
  void RemovePatientFromPanel();
  void ReturnToRow();
  void InteractiveSwitcher(bool flag);  // in a doorway it is touchable only while the door is open
  void SetIsOnCharacterHolder(bool flag) { _isOnCharacterHolder = flag; }
  // Eats or drinks; then the food is gone, and its hand is free again.
  void GiveFood(AnimatorParameters parameter, Ref<SceneObject> food);

  // It comes, goes or eats by itself. Unlike `isInteractive`, the end of the lock leaves this
  // alone.
  bool isBusy = false;
  float characterScaleOnHolder = 0.27f;  // in the row

  Event<> OnEventPointerUp;             // let go
  Event<> OnCharacterHolder;            // in the row
  Event<> OnRemoveFromCharacterHolder;  // anywhere else
  Event<> OnSwitchAnimation;            // its pose must follow its new place
  Event<Ref<PatientInputManager>> OnSitCouch;

 private:
  void OnCreated() override;
  void OnFrame() override;
  void OnPointerDown(PointerEvent&) override;
  void OnBeginDrag(PointerEvent&) override;
  void OnDrag(PointerEvent& event) override;
  void OnPointerUp(PointerEvent&) override;
  void OnTouching(Collider& other) override;
  void OnTouchEnded(Collider& other) override;

  PatientPosition OfferOf(SceneObject& thing);  // None if it does not take the patient now
  void LeaveTarget();
  void LeaveFinger();
  void CheckState(bool carried);
  void SetToLift(Lift& lift);
  void SetToDoor(DoorInputManager& door);
  void SetToSofa();
  void SetToCouch();
  void SetToTable(Table& table);
  void StepInto(Vec3 point, int order);
  void SitDown();
  void SetScale(float scale) { transform().SetLocalScale({scale, scale, 1}); }

  static inline float _lastYPos = 0;  // who is dropped later stands a hair lower

  Ref<CharacterIdentifier> _characterIdentifier;
  Ref<PatientState> _patientState;
  Ref<CharacterAnimatorController> _animator;
  Ref<SortingGroup> _sortingGroup;
  int _startLayer = PatientOrder::kOnFloor;  // as the scene has it
  bool _isOnCharacterHolder = true;          // let go now, it would be in the row
  Ref<SceneObject> _target;                  // that has offered it a place, or holds it
  Ref<Transform> _seat;                      // on that sofa or couch
  PlayingSound _putPatientSound;
};

}  // namespace Tavimor::HospitalHall
