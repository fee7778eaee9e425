#pragma once

#include "Game/Scripts/CutScene/Walkers.h"

namespace Tavimor::CutScene {

// The street: the cat comes, greets the child and goes into the hospital, whose door closes.
class StreetCutSceneController : public Component {
  SCENE(StreetCutSceneController, Component, _pimsy, _pimsyData, _doorHospital)

 private:
  void OnStarted() override { StartRoutine(MoveToStartPoint()); }
  Routine MoveToStartPoint();
  Routine MoveInHospitall();
  void WaitingTranslateScene();

  Ref<PimsyCutSceneController> _pimsy;
  Ref<PimsyData> _pimsyData;
  Ref<Animator> _doorHospital;
};

}  // namespace Tavimor::CutScene
