#include "Game/Scripts/StomachProblem/States.h"

#include "Game/Scripts/ShowJoy.h"

namespace Tavimor::StomachProblem {

void SceneStateController::OnEnabled() {
  _stateIndex = 0;
  _states.clear();
  for (const auto& holder : _statesOdj) {
    const auto state = holder->Get<IState>();
    if (!state) {
      LogError(Describe(), ": ", holder->name(), " is no state");
      continue;
    }
    _states.push_back(state);
    Hear(state->OnEnableNextState, {this, &SceneStateController::ActivateNextState});
  }
}

void SceneStateController::OnStarted() { _states.at(_stateIndex)->Activate(true); }

void SceneStateController::ActivateNextState() {
  _states[_stateIndex]->Activate(false);
  if (_stateIndex + 1 < _states.size()) _states[++_stateIndex]->Activate(true);
}

void Initialize::Activate(bool activate) {
  if (!activate) return;
  DataScene::Initialize(_characterSelector->characterAnimatorController());
  _spawnItemInStomach->Spawn();
  StartRoutine(GoOn());
}

Routine Initialize::GoOn() {
  co_yield Seconds(2);
  OnEnableNextState(*this);
  OnEnableNextState.Clear();
  SetEnabled(false);
}

void FinalState::Activate(bool activate) {
  if (!activate) return;
  DirectionPharmacy::TransitionToPharma(Recipe::Pill);
  _switcherAfterSatisfiedNeed->SceneSwitherPharmacy();
  ShoutForJoy(*_characterSelector->characterAnimatorController(), AnimatorParameters::SittingJoy);
  _characterSelector->selectedCharacter()->transform().SetPosition(
      _pointCharacterSitting->position());
}

}  // namespace Tavimor::StomachProblem
