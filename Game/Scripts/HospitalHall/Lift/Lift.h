#pragma once

#include "Game/Scripts/HospitalHall/Interaction/RaycastOutput.h"
#include "Game/Scripts/HospitalHall/Patient/PatientInputManager.h"

namespace Tavimor::HospitalHall {

// The cabin, which takes one patient.
class Lift : public Component, public ITouch {
  SCENE(Lift, Component, _liftPoint, _shadow)

 public:
  static inline Ref<Lift> s_instance;
  static inline Event<Ref<PatientInputManager>> OnPatientEnterLift;
  static inline Event<> OnPatientExitLift;  // also one that was only carried past the empty cabin

  Transform& liftPoint() const { return *_liftPoint; }  // where it stands
  const Ref<PatientInputManager>& GetPatient() const { return _patient; }
  bool isPatientInLift() const { return bool(_patient); }
  void SetPatient(PatientInputManager& patient);
  // It has come with the lift, and is in the cabin still, or is taken back there.
  void ComeWith(PatientInputManager& patient) { _patient = patient; }

 private:
  void OnCreated() override { s_instance = this; }
  void OnFrame() override;
  void OnTouchEnded(Collider& other) override;

  Ref<Transform> _liftPoint;
  Maybe<SpriteRenderer> _shadow;  // shows where a patient belongs
  Ref<PatientInputManager> _patient;
};

// The lift's door, one on each floor.
class LiftDoor : public Component {
  SCENE(LiftDoor, Component, _animator, OpenClose)

 public:
  static bool GetLiftState() { return m_liftDoor && m_liftDoor->_isOpen; }
  static void Open() { Set(true, "Open", "OpenLiftDoor"); }
  static void Close() { Set(false, "Close", "CloseLiftDoor"); }
  // At once, and without a sound.
  static void OpenState() { Set(true, "OpenState", nullptr); }
  static void ClosedState() { Set(false, "ClosedState", nullptr); }
  void OpenClose() { _isOpen ? Close() : Open(); }

 private:
  void OnCreated() override { m_liftDoor = this; }
  static void Set(bool open, const char* trigger, const char* sound);

  static inline Ref<LiftDoor> m_liftDoor;
  Ref<Animator> _animator;
  bool _isOpen = false;
};

// Opens the lift for a tap, and for a patient that comes near.
class LiftInputManager : public InteractiveObject, public ITouch, public ITapped {
  SCENE(LiftInputManager, InteractiveObject)

 private:
  bool OnTapped(Vec2) override;
  void OnTouchBegan(Collider& other) override;
};

}  // namespace Tavimor::HospitalHall
