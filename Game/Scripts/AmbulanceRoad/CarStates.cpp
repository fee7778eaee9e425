#include "Game/Scripts/AmbulanceRoad/CarStates.h"

#include "Game/Scripts/AmbulanceRoad/Car.h"

namespace Game::AmbulanceRoad::CarControl {

template <class Normal>
void CarState::NormalizedStateDelay(float seconds) {
  normalizedStateRoutine =
      After(Seconds(seconds), {&carController, [this] { stateMachineHandler.Enter<Normal>(); }});
}

namespace CarMovingStates {

void SpeedState::ChangeSpeed(float by, float seconds) {
  CarSpeedController::ChangeSpeed(by);
  NormalizedStateDelay<NormalState>(seconds);
}

void SpeedState::Exit() {
  CarState::Exit();
  CarSpeedController::SpeedNormal();
}

void JumpState::Enter() { carController.PerformJump(); }

}  // namespace CarMovingStates

namespace CarStates {

void MagnetState::Enter() {
  carController.Get<CarMagnetController>()->EnableMagnetCollector();
  NormalizedStateDelay<NormalState>(10);
}

void MagnetState::Exit() {
  CarState::Exit();
  carController.Get<CarMagnetController>()->DisableMagnetCollector();
}

void ShieldState::Enter() {
  carController.Get<CarShieldController>()->EnableShield();
  carController.ShieldIsActive = true;
  NormalizedStateDelay<NormalState>(5);
}

void ShieldState::Exit() {
  CarState::Exit();
  carController.Get<CarShieldController>()->DisableShield();
  carController.ShieldIsActive = false;
}

}  // namespace CarStates

namespace {
template <class... States>
void GiveStates(StateMachine::StateMachine& machine, CarController& car) {
  machine.SetStates({std::make_shared<States>(car, machine)...});
}
}  // namespace

void CarMovingStatesStateMachine::OnCreated() {
  using namespace CarMovingStates;
  GiveStates<NormalState, SpeedUpState, SpeedDownState, SpringboardState, JumpState>(
      *this, *Get<CarController>());
}

void CarSatesStateMachine::OnCreated() {
  using namespace CarStates;
  GiveStates<NormalState, MagnetState, ShieldState>(*this, *Get<CarController>());
}

}  // namespace Game::AmbulanceRoad::CarControl
