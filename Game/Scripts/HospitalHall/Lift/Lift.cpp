#include "Game/Scripts/HospitalHall/Lift/Lift.h"

#include "Game/Scripts/HospitalHall/Camera/CameraContoller.h"
#include "Game/Scripts/SayInstead.h"

namespace Tavimor::HospitalHall {

void Lift::SetPatient(PatientInputManager& patient) {
  if (_shadow) _shadow->SetEnabled(false);
  SayInstead("qm_hosp-106");
  _patient = patient;
  CameraContoller::s_instance->MoveToLift();
  OnPatientEnterLift(_patient);
}

void Lift::OnFrame() {
  if (_patient && _patient->place() != PatientPosition::InLift) _patient = nullptr;
}

void Lift::OnTouchEnded(Collider& other) {
  const auto patient = other.Get<PatientInputManager>();
  if (!patient || (_patient && _patient != patient)) return;
  if (_shadow) _shadow->SetEnabled(true);
  OnPatientExitLift();
}

void LiftDoor::Set(bool open, const char* trigger, const char* sound) {
  if (!m_liftDoor || m_liftDoor->_isOpen == open) return;
  m_liftDoor->_isOpen = open;
  if (sound) AudioController::PlaySound(sound);
  Animator& animator = *m_liftDoor->_animator;
  for (const char* each : {"Open", "Close", "OpenState", "ClosedState"})
    animator.ResetTrigger(each);
  animator.SetTrigger(trigger);
}

bool LiftInputManager::OnTapped(Vec2) {
  if (!isInteractive || LiftDoor::GetLiftState()) return false;
  LiftDoor::Open();
  return true;
}

void LiftInputManager::OnTouchBegan(Collider& other) {
  const auto patient = other.Get<PatientState>();
  if (isInteractive && patient && patient->patientPlace() != PatientPosition::InLift)
    LiftDoor::Open();
}

}  // namespace Tavimor::HospitalHall
