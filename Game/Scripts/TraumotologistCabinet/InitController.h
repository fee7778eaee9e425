#pragma once

#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/TraumotologistCabinet/Problem.h"

namespace Tavimor::Traumatologist {

// Which of the injuries that lead to these scenes is shown: the first one, unless it leads where
// the last visit did; then any that leads elsewhere, if there is one.
size_t ChooseInjury(const std::vector<Scenes>& targets, std::string_view lastScene);

// Gives the patient its injury when the room starts.
class InitController : public Component {
  SCENE(InitController, Component, _characterSelector)

 public:
  // The setting with the name of the scene that the last injury led to.
  static constexpr const char* PreviewProblem = "PreviewProblemTraumatolog";

  void SelectProblem();
  void SpawnProblemObject(Problem& problem);
  Need NextNeed() const { return _currentProblem->NextNeed(); }
  const Ref<Problem>& CurrentProblem() const { return _currentProblem; }

 private:
  void OnStarted() override { SelectProblem(); }

  Ref<CharacterSelector> _characterSelector;
  Ref<Problem> _currentProblem;
};

// Sends the patient to the treatment of its injury, once that is found.
class TraumatologistSceneTranslate : public Component {
  SCENE(TraumatologistSceneTranslate, Component, _characterSelector, _initController)

  void OnEnabled() override;
  void StartTimer() { StartRoutine(SendOn()); }
  Routine SendOn();

  Ref<CharacterSelector> _characterSelector;
  Ref<InitController> _initController;
};

}  // namespace Tavimor::Traumatologist
