#pragma once

#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/Routing.h"
#include "Game/Scripts/StomachProblem/Stomach.h"

// The room where swallowed things are taken out of the stomach. It goes through four states:
// Initialize, GetItemsOutOfTheStomach, CardsEdibleNotEdible and FinalState.
namespace Tavimor::StomachProblem {

struct IState {
  virtual ~IState() = default;
  virtual void Activate(bool activate) = 0;

  Event<IState&> OnEnableNextState;  // this one is done
};

// Leads from state to state; the last one stays.
class SceneStateController : public Component {
  SCENE(SceneStateController, Component, _statesOdj)

 public:
  void ActivateNextState();

 protected:
  void OnEnabled() override;
  void OnStarted() override;

 private:
  std::vector<Ref<SceneObject>> _statesOdj;
  std::vector<Ref<IState>> _states;
  size_t _stateIndex = 0;
};

// The patient who was here last.
struct DataScene {
  static void Initialize(Ref<Tavimor::CharacterAnimatorController> controller) {
    CharacterAnimatorController = std::move(controller);
  }

  static inline Ref<Tavimor::CharacterAnimatorController> CharacterAnimatorController;
};

// Hides the things in the stomach, and lets the child look at the room for two seconds.
class Initialize : public Component, public IState {
  SCENE(Initialize, Component, _characterSelector, _spawnItemInStomach)

 public:
  void Activate(bool activate) override;

 private:
  Routine GoOn();

  Ref<CharacterSelector> _characterSelector;
  Ref<SpawnItemInStomach> _spawnItemInStomach;
};

// The patient is glad, and goes on to the pharmacy for its pills.
class FinalState : public Component, public IState {
  SCENE(FinalState, Component, _characterSelector, _switcherAfterSatisfiedNeed,
        _pointCharacterSitting)

 public:
  void Activate(bool activate) override;

 private:
  Ref<CharacterSelector> _characterSelector;
  Ref<SwitcherAfterSatisfiedNeed> _switcherAfterSatisfiedNeed;
  Ref<Transform> _pointCharacterSitting;
};

}  // namespace Tavimor::StomachProblem
