#include "Game/Scripts/SceneLock.h"

namespace Tavimor::HospitalHall {

void GlobalSceneInteractionController::DisableSceneInteractionStatic() {
  OnDisableSceneInteraction();
  _lockedScene = Scene::Active();
}

void GlobalSceneInteractionController::EnableSceneInteractionStatic() {
  _lockedScene = nullptr;
  OnEnableSceneInteraction();
}

bool WayOut::Begin() {
  if (underWay()) return false;
  _from = Scene::Active();
  GlobalSceneInteractionController::DisableSceneInteractionStatic();
  return true;
}

}  // namespace Tavimor::HospitalHall
