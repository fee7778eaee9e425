#pragma once

#include <typeindex>

#include "Game/Scripts/IState.h"

namespace Game::AmbulanceRoad::StateMachine {

// One object for each state; a state is named by its exact class.
class StateMachine {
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

  // The current one is left first, even if it is the same. Throws for one that it doesn't have.
  template <std::derived_from<IState> State>
  void Enter() {
    if (currentState) currentState->Exit();
    currentState = states.at(typeid(State));
    currentState->Enter();
  }

  std::optional<std::type_index> CurrentState() const {
    if (!currentState) return std::nullopt;
    const IState& current = *currentState;
    return typeid(current);
  }

 private:
  std::map<std::type_index, std::shared_ptr<IState>> states;
  std::shared_ptr<IState> currentState;
};

}  // namespace Game::AmbulanceRoad::StateMachine
