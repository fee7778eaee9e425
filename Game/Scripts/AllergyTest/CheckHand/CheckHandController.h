#pragma once

#include "Game/Scripts/AllergyHand.h"
#include "Game/Scripts/AllergyTest/CheckHand/CheckHandPanel.h"
#include "Game/Scripts/AllergyTest/CheckHand/HandPipetteController.h"
#include "Game/Scripts/SceneSwitcher.h"

namespace Tavimor::AlergyTest {

// The third room of the allergy test: the allergens that were found are tried on the arm.
class CheckHandController : public Component {
  SCENE(CheckHandController, Component, _panel, _hand, _pipetteController, _sceneSwitcher,
        _testList)

 protected:
  void OnEnabled() override;
  void OnStarted() override;
  void OnDisabled() override;

 private:
  void NextStage();
  void Finish();

  Ref<CheckHandPanel> _panel;
  Ref<AllergyHand> _hand;
  Ref<HandPipetteController> _pipetteController;
  Ref<SceneSwitcher> _sceneSwitcher;
  std::vector<AllergyType> _testList;  // where the room before has named none
  DelayHandle _tween;                  // to the way out
};

}  // namespace Tavimor::AlergyTest
