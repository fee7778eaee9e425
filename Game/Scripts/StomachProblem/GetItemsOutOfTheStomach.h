#pragma once

#include "Game/Scripts/CameraTools.h"
#include "Game/Scripts/FingerTip/IHavePrompt.h"
#include "Game/Scripts/StomachProblem/States.h"
#include "Game/Scripts/UI/FinalPanels.h"

namespace Tavimor::StomachProblem {

// The room darkens and the stomach is scanned. What the child drags out of it flies into the urn.
class GetItemsOutOfTheStomach : public Component, public IState, public IHavePrompt {
  SCENE(GetItemsOutOfTheStomach, Component, _stomach, _pathToUrn, _countItemInStomatch,
        _cameraModificator, _trashUrn, _fadePanel, _parametersPrompt)

 public:
  void Activate(bool activate) override;

 protected:
  void OnEnabled() override;

 private:
  void SetPathToUrn();
  void InedibleItemOutStomach(InedibleItem& item);
  void PointAtWhatIsLeft();
  Routine ThrowAway(Ref<InedibleItem> item);
  Routine ActivateNextAction();

  Ref<Stomach> _stomach;
  std::vector<Ref<Transform>> _pathToUrn;
  int _countItemInStomatch = 3;  // still to reach the urn
  Ref<CameraModificator> _cameraModificator;
  Ref<TrashUrn> _trashUrn;
  Ref<FadePanel> _fadePanel;
  Ref<ParametersPrompt> _parametersPrompt;
  std::vector<Vec3> _pathToUrnVector;  // empty until the urn has come
  bool _isDone = false;
};

}  // namespace Tavimor::StomachProblem
