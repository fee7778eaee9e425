#pragma once

#include "Game/Scripts/HospitalHall/Floor/FloorStart.h"
#include "Game/Scripts/HospitalHall/Patient/Patient.h"
#include "engine/interface/Text.h"

namespace Tavimor::HospitalHall {

class DoorBase;
class TransitionToAmbulance;

// Stands ill patients on the spots of an upper floor, each with another need.
class CharactersSpawner : public Component {
  SCENE(CharactersSpawner, Component, characterIdentifiers, _needs, _characterPositions)

 public:
  void StartSpawn();  // once; a spot for which nobody is free stays empty

 private:
  int StartOrder() const override { return kMakeOthersIll; }
  void OnStarted() override { StartSpawn(); }

  // The first free one comes next; all of the floor if the scene names none.
  std::vector<Ref<CharacterIdentifier>> characterIdentifiers;
  std::vector<Need> _needs;  // of which they have some; those of the floor's doors if it names none
  std::vector<Ref<Transform>> _characterPositions;
  bool isSpawned = false;
};

// Stands more patients near the reception, each with a need that nobody else has, and with which a
// treatment can begin.
class AdditionalReceptionSpawner : public Component {
  SCENE(AdditionalReceptionSpawner, Component, _characterPositions)

 public:
  void StartSpawn();  // once

 private:
  std::vector<Ref<Transform>> _characterPositions;
  bool isSpawned = false;
};

// Keeps one ill patient at the desk: it is there when the floor begins, or comes in from the street
// when a cured one has gone.
class CharactersOnReception : public Component {
  SCENE(CharactersOnReception, Component, _receptionPoint, _exitPoint, _doorExitPoint,
        _pointBackstage, _exitDoor, _tv, _countOfIllPatientText, additionalReceptionSpawner,
        _isReception)

 private:
  int StartOrder() const override { return kMakeOthersIll; }
  void OnCreated() override;
  void OnStarted() override;
  void SetCharacter();
  static Ref<Patient> NextIllPatient();
  void ComeFromDoor();
  static Routine WaitForTheChild();
  Routine WalkIn();

  Ref<Transform> _pointBackstage, _doorExitPoint, _exitPoint, _receptionPoint;  // the way in
  Ref<DoorBase> _exitDoor;
  Ref<TransitionToAmbulance> _tv;
  Ref<Text> _countOfIllPatientText;  // how many are at the desk
  Ref<AdditionalReceptionSpawner> additionalReceptionSpawner;
  bool _isReception = true;  // without a desk, the one who would stand at it is not there at all
  Ref<Patient> currentCharacter, newPatient;  // at the desk; waiting outside
};

// Shows a shadow at the reception if somebody is ill when the floor begins. It is seen while a
// patient stands on it.
class CharacterShadowController : public Component {
  SCENE(CharacterShadowController, Component, _characterShadow)

 private:
  int StartOrder() const override { return kCountAndLineUp; }
  void OnStarted() override;
  void OnLateFrame() override;

  Ref<SpriteRenderer> _characterShadow;
  std::vector<Ref<PatientInputManager>> _patients;
};

}  // namespace Tavimor::HospitalHall
