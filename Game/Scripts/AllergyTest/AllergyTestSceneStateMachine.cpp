#include "Game/Scripts/AllergyTest/AllergyTestSceneStateMachine.h"

namespace Tavimor::AlergyTest {

Ref<::Game::AmbulanceRoad::StateMachine::IState> AllergyTestSceneStateMachine::Current() const {
  return _statesGO.at(_indexCurrenState)->Get<::Game::AmbulanceRoad::StateMachine::IState>();
}

void AllergyTestSceneStateMachine::Next() {
  if (const auto state = Current()) state->Exit();
  ++_indexCurrenState;
  Current()->Enter();
}

}  // namespace Tavimor::AlergyTest
