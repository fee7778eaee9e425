#include "Game/Scripts/HospitalHall/InteractionPlace/Couch.h"

#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/HospitalHall/Camera/CameraContoller.h"
#include "Game/Scripts/HospitalHall/Patient/Patient.h"

namespace Tavimor::HospitalHall {

Ref<Transform> Sofa::GetFreePlace(PatientInputManager& character) {
  _plases.resize(_plasesTransform.size());
  for (size_t i = 0; i < _plases.size(); ++i) {
    if (_plases[i]) continue;
    _plases[i] = character;
    return _plasesTransform[i];
  }
  return nullptr;
}

void Sofa::RemoveCharacter(PatientInputManager& character) {
  for (auto& seated : _plases) {
    if (seated == &character) seated = nullptr;
  }
}

// --- The curtain ---

bool Curtain::OnTapped(Vec2 point) {
  const auto patient = RaycastOutput::CheckPatientTouch(point);
  const bool inFront = patient && patient->transform().position().z <= transform().position().z;
  if (!isInteractive || inFront || _move) return false;
  _move = StartRoutine(Move(!_isOpen));
  return true;
}

Routine Curtain::Move(bool open) {
  co_yield Seconds(0.1f);
  if (CameraContoller::s_instance->isDrag()) co_return;  // it was no tap
  AudioController::PlaySound("BowlMoveOnTable");
  _animator->SetBool("Close", open);
  OnStartOpen(open);
  co_yield Seconds(0.5f);
  OnOpen(open);
  _isOpen = open;
}

// --- The couch ---

void Couch::OnCreated() {
  _curtain->OnStartOpen += {this, &Couch::SetActivePatient};
  _curtain->OnOpen += {this, &Couch::SetActivePatient};  // who has just lain down meanwhile
}

void Couch::OnTouchBegan(Collider& other) {
  if (other.Get<Curtain>()) _isClosedByCurtain = true;
}

void Couch::OnTouchEnded(Collider& other) {
  if (other.Get<Curtain>()) _isClosedByCurtain = false;
}

Ref<Transform> Couch::GetFreePlace(PatientInputManager& character) {
  const Ref<Transform> place = _isClosedByCurtain ? nullptr : Sofa::GetFreePlace(character);
  if (place) character.OnSitCouch += {this, &Couch::Character_OnSitCouch};
  return place;
}

void Couch::Character_OnSitCouch(Ref<PatientInputManager> character) {
  if (std::exchange(_currentCharacter, character)) return;
  FadeOut(character->Get<Patient>()->cloud->object());
  PatientOnCouch();
  PatientOnCouchCharacter(character);
}

void Couch::RemoveCharacter(PatientInputManager& character) {
  Sofa::RemoveCharacter(character);
  character.OnSitCouch -= {this, &Couch::Character_OnSitCouch};
  if (_currentCharacter != &character) return;
  _currentCharacter = nullptr;
  PatientRemovedCouch();
  PatientRemovedCouchCharacter(character);
}

void Couch::SetActivePatient(bool flag) {
  if (_currentCharacter) _currentCharacter->SetInteractive(flag);
}

void InspectionPlaceDetector::OnCreated() {
  using Who = Ref<PatientInputManager>;
  Couch::PatientOnCouchCharacter += {this, [this](Who patient) { Switch(patient, true); }};
  Couch::PatientRemovedCouchCharacter += {this, [this](Who patient) { Switch(patient, false); }};
}

void InspectionPlaceDetector::Switch(Ref<PatientInputManager> patient, bool lies) {
  if (&patient->object() == &object()) _inspectionCollider->SetEnabled(lies);
}

}  // namespace Tavimor::HospitalHall
