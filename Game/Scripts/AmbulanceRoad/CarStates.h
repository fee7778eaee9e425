#pragma once

#include "Game/Scripts/AmbulanceRoad/StateMachine.h"

// The ambulance has two machines, side by side: how fast it goes, and which power it has.
namespace Game::AmbulanceRoad::CarControl {

class CarController;

// A state of either. One that lasts for a time returns to normal by itself, unless it is left
// first.
class CarState : public StateMachine::IState {
 public:
  CarState(CarController& car, StateMachine::IStateMachineHandler& machine)
      : carController(car), stateMachineHandler(machine) {}
  void Enter() override {}
  void Exit() override { normalizedStateRoutine.Cancel(); }

 protected:
  template <class Normal>
  void NormalizedStateDelay(float seconds);

  CarController& carController;

 private:
  StateMachine::IStateMachineHandler& stateMachineHandler;
  DelayHandle normalizedStateRoutine;
};

namespace CarMovingStates {

struct NormalState : CarState {
  using CarState::CarState;
};

// Faster or slower for a time.
struct SpeedState : CarState {
  using CarState::CarState;
  void Exit() override;
  void ChangeSpeed(float by, float seconds);
};

struct SpeedUpState : SpeedState {
  using SpeedState::SpeedState;
  void Enter() override { ChangeSpeed(9, 9); }
};

struct SpeedDownState : SpeedState {
  using SpeedState::SpeedState;
  void Enter() override { ChangeSpeed(-1, 5); }
};

struct SpringboardState : SpeedState {
  using SpeedState::SpeedState;
  void Enter() override { ChangeSpeed(7, 1.2f); }
};

struct JumpState : CarState {
  using CarState::CarState;
  void Enter() override;
};

}  // namespace CarMovingStates

namespace CarStates {

struct NormalState : CarState {
  using CarState::CarState;
};

struct MagnetState : CarState {
  using CarState::CarState;
  void Enter() override;
  void Exit() override;
};

struct ShieldState : CarState {
  using CarState::CarState;
  void Enter() override;
  void Exit() override;
};

}  // namespace CarStates

// Both lie beside the CarController.
class CarMovingStatesStateMachine : public Component, public StateMachine::StateMachine {
  SCENE(CarMovingStatesStateMachine, Component)

  void OnCreated() override;
};

class CarSatesStateMachine : public Component, public StateMachine::StateMachine {
  SCENE(CarSatesStateMachine, Component)

  void OnCreated() override;
};

}  // namespace Game::AmbulanceRoad::CarControl
