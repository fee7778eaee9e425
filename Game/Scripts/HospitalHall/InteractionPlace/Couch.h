#pragma once

#include "Game/Scripts/HospitalHall/Interaction/RaycastOutput.h"
#include "Game/Scripts/HospitalHall/Patient/PatientInputManager.h"

namespace Tavimor::HospitalHall {

// Seats for patients.
class Sofa : public Component {
  SCENE(Sofa, Component, _plasesTransform)

 public:
  // The first free seat, which is the patient's from now on; none if all are taken.
  virtual Ref<Transform> GetFreePlace(PatientInputManager& character);
  virtual void RemoveCharacter(PatientInputManager& character);

 private:
  std::vector<Ref<Transform>> _plasesTransform;
  std::vector<Ref<PatientInputManager>> _plases;  // who has each of them
};

// A patient that is let go over it stands behind it.
class Table : public Component {
  SCENE(Table, Component, _floorLevel)

 public:
  Transform& floorLevel() const { return *_floorLevel; }

 private:
  Ref<Transform> _floorLevel;
};

// Screens the couch; a tap draws it aside, or back. Its collider moves with its cloth.
class Curtain : public InteractiveObject, public ITapped {
  SCENE(Curtain, InteractiveObject, _animator)

 public:
  Event<bool> OnStartOpen, OnOpen;  // a move begins, and has ended: true if it opens

  bool isClosed() const { return !_isOpen && !_move; }

 private:
  bool OnTapped(Vec2 point) override;
  bool TappedThroughPatients() const override { return true; }
  Routine Move(bool open);

  Ref<Animator> _animator;  // its bool "Close" folds the cloth together
  bool _isOpen = false;
  RoutineHandle _move;
};

// One patient can lie on it, and be taken off again, while the curtain is open.
class Couch : public Sofa, public ITouch {
  SCENE(Couch, Sofa, _curtain)

 public:
  static inline Event<Ref<PatientInputManager>> PatientOnCouchCharacter,
      PatientRemovedCouchCharacter;
  Event<> PatientOnCouch, PatientRemovedCouch;

  Ref<Transform> GetFreePlace(PatientInputManager& character) override;
  void RemoveCharacter(PatientInputManager& character) override;

 private:
  void OnCreated() override;
  void OnTouchBegan(Collider& other) override;
  void OnTouchEnded(Collider& other) override;
  void Character_OnSitCouch(Ref<PatientInputManager> character);
  void SetActivePatient(bool flag);

  Ref<Curtain> _curtain;
  bool _isClosedByCurtain = true;
  Ref<PatientInputManager> _currentCharacter;  // who lies on it
};

// Switches a collider on while its patient lies on the couch.
class InspectionPlaceDetector : public Component {
  SCENE(InspectionPlaceDetector, Component, _inspectionCollider)

 private:
  void OnCreated() override;
  void Switch(Ref<PatientInputManager> patient, bool lies);

  Ref<Collider> _inspectionCollider;
};

}  // namespace Tavimor::HospitalHall
