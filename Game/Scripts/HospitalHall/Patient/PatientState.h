#pragma once

namespace Tavimor::HospitalHall {

// Where in the hall its patient is. The cloud, the pose and the row all follow it.
class PatientState : public Component {
  SCENE(PatientState, Component)

 public:
  enum class PatientPosition {
    None,  // in the child's hand, over nothing that would take it
    OnBottomPanel,
    InLift,
    InDoor,
    OnSofa,
    OnFloor,
    DragToTable,
    OnCouch,
    BehindTheTable,
  };

  PatientPosition patientPlace() const { return _patientState; }
  void SetState(PatientPosition position) {
    _patientState = position;
    OnChangeState();
  }

  Event<> OnChangeState;

 private:
  void OnEnabled() override { _patientState = PatientPosition::OnBottomPanel; }

  PatientPosition _patientState = PatientPosition::OnBottomPanel;
};

using PatientPosition = PatientState::PatientPosition;

// How large a patient is, and where it is drawn among the things of the hall.
namespace PatientScale {
constexpr float kCarried = 0.45f, kOnFloor = 0.4f, kInDoorway = 0.3f;
}
namespace PatientOrder {
constexpr int kBackstage = -6, kInDoorway = -4, kSeated = 1, kOnFloor = 2, kGoingHome = 3,
              kCarried = 23;
}

}  // namespace Tavimor::HospitalHall
