#pragma once

#include "Game/Scripts/IState.h"
#include "Game/Scripts/SceneSwitcher.h"

namespace Tavimor::AlergyTest {

struct ISceneStateMachine {
  virtual ~ISceneStateMachine() = default;
  virtual void Next() = 0;  // leaves the current state and enters the one after it
};

// The first room of the allergy test: a sample is taken, and then rubbed over a glass.
class AllergyTestSceneStateMachine : public Component, public ISceneStateMachine {
  SCENE(AllergyTestSceneStateMachine, Component, _statesGO, _sceneSwitcher)

 public:
  void Next() override;
  void Finish() { _sceneSwitcher->LoadNextScene(); }

 protected:
  int StartOrder() const override { return -1; }  // the first state is entered before others start
  void OnStarted() override { Current()->Enter(); }

 private:
  Ref<::Game::AmbulanceRoad::StateMachine::IState> Current() const;

  std::vector<Ref<SceneObject>> _statesGO;  // each has one state
  Ref<SceneSwitcher> _sceneSwitcher;
  size_t _indexCurrenState = 0;
};

}  // namespace Tavimor::AlergyTest
