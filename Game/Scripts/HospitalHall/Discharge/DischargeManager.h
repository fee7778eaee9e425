#pragma once

#include "Game/Scripts/HospitalHall/Discharge/Pill.h"
#include "engine/interface/Text.h"

namespace Tavimor::HospitalHall {

class DoorBase;
class TransitionToAmbulance;

// The medicine on the desk for a recipe.
struct RecipeHolder {
  RECORD(RecipeHolder, _recipe, _recipeGameObject)

  Recipe _recipe = Recipe::None;
  Ref<Pill> _recipeGameObject;
};

// Sends the cured patients home, one after another out of the lift: after its result each rejoices,
// gets its medicine and leaves by the front door. If the child leaves the floor before that, it is
// paid all the same.
class DischargeManager : public Component {
  SCENE(DischargeManager, Component, _exitDoor, _receptionPoint, _exitPoint, _doorExitPoint,
        _backstagePoint, _exitPointCamera, _receptionTable, _pimsyReception, _recipes, _tv,
        _countOfIllPatientText, OnResultTreatmentButtonClick)

 public:
  static inline Ref<DischargeManager> s_instsnce;
  static inline Event<> OnComeNewPatient;  // a discharge begins
  static inline Event<> OnExitNewPatient;  // its patient has gone, and no other cured one is here

  static Vec3 GetPharmacyPoint() { return s_instsnce->_receptionPoint->position(); }
  static bool IsToRejoice() { return s_instsnce && s_instsnce->_isToRejoice; }  // who is cured
  static Vec3 GetExitPoint() { return s_instsnce->_exitPoint->position(); }

  void Construct(const std::vector<Ref<Patient>>& patients);
  void HospitalDischarge(Ref<Patient> patient) { _healthyPatient = patient; }
  void OnResultTreatmentButtonClick();  // it begins to go; only the first call counts

 private:
  void OnCreated() override;
  void OnDisabled() override;
  void DisableInteractive();
  Routine ShowDesk();
  Routine GoHome(Ref<Patient> patient);
  bool CallNextFromLift();  // false if nobody waits there
  Routine LeaveWith(Ref<Pill> medicine, Ref<Patient> patient);
  Routine LayOnDesk(Ref<Pill> medicine);
  Routine PutIntoPaw(Ref<Pill> medicine, Ref<Patient> patient);
  Routine WalkOut(Ref<Patient> patient);

  Ref<DoorBase> _exitDoor;
  Ref<Transform> _receptionPoint, _exitPoint, _doorExitPoint, _backstagePoint;  // the way out
  Ref<Transform> _exitPointCamera;  // where the camera stands to show the front door with the desk
  Ref<Transform> _receptionTable;
  Ref<Animator> _pimsyReception;
  std::vector<RecipeHolder> _recipes;
  Ref<TransitionToAmbulance> _tv;
  Ref<Text> _countOfIllPatientText;  // how many are at the desk

  Ref<Patient> _healthyPatient;            // until it begins to go
  bool _isToRejoice = false;               // the cured one has not done so yet
  bool _isWatingToClearCharacter = false;  // the cured one has not passed the front door yet
};

// Keeps the receptionist from breathing in step with the others.
class ReceptionPimsyAnimation : public Component {
  SCENE(ReceptionPimsyAnimation, Component)

 private:
  void OnStarted() override { Get<Animator>()->SetFloat("Offset", Random::Range(0.4f, 0.8f)); }
};

}  // namespace Tavimor::HospitalHall
