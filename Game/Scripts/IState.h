#pragma once

namespace Game::AmbulanceRoad::StateMachine {

// One state of a machine. What takes time is started by Enter, and ends by itself.
struct IState {
  virtual ~IState() = default;
  virtual void Enter() = 0;  // it becomes the current one
  virtual void Exit() = 0;   // it stops being that
};
SCENE_INTERFACE(IState)

}  // namespace Game::AmbulanceRoad::StateMachine
