#pragma once

#include <typeindex>

#include "Game/Scripts/IState.h"

namespace Game::AmbulanceRoad::StateMachine {

// What a state asks for the next one, which it names by its exact class.
class IStateMachineHandler {
 public:
  virtual ~IStateMachineHandler() = default;

  // The current one is left first, even if it is the same. Throws for one that it doesn't have.
  template <std::derived_from<IState> State>
  void Enter() {
    EnterState(typeid(State));
  }

 protected:
  virtual void EnterState(std::type_index state) = 0;
};

// One object for each state.
class StateMachine : public IStateMachineHandler {
 public:
  using States = std::vector<std::shared_ptr<IState>>;

  StateMachine() = default;
  explicit StateMachine(const States& all) { SetStates(all); }

  // The current state stays. Throws at a class that comes twice.
  void SetStates(const States& all) {
    states.clear();
    for (const auto& state : all) {
      const IState& named = *state;
      if (!states.emplace(typeid(named), state).second) {
        throw std::invalid_argument(Join("The state ", typeid(named).name(), " comes twice"));
      }
    }
  }

  std::optional<std::type_index> CurrentState() const {
    if (!currentState) return std::nullopt;
    const IState& current = *currentState;
    return typeid(current);
  }

 private:
  void EnterState(std::type_index state) override {
    if (currentState) currentState->Exit();
    currentState = states.at(state);
    currentState->Enter();
  }

  std::map<std::type_index, std::shared_ptr<IState>> states;
  std::shared_ptr<IState> currentState;
};

}  // namespace Game::AmbulanceRoad::StateMachine
