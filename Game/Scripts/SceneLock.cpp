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

Routine GlobalSceneInteractionController::Unlocked() {
  const auto unlocked = [] { return !isGlobalLockInteractive(); };
  if (!unlocked()) co_yield Until(unlocked);
}

bool WayOut::Begin() {
  if (underWay()) return false;
  _from = Scene::Active();
  GlobalSceneInteractionController::DisableSceneInteractionStatic();
  return true;
}

}  // namespace Tavimor::HospitalHall
