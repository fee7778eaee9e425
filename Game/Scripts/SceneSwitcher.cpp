#include "Game/Scripts/SceneSwitcher.h"

#include "Game/Scripts/LastWord.h"
#include "Game/Scripts/SceneLoader.h"
#include "Game/Scripts/SceneLock.h"
#include "core/Runtime/Services/PauseManager.h"

namespace Tavimor {

using JXT::SceneLoader;

namespace {

using Way = void (SceneSwitcher::*)();

Routine TakeAfterPause(SceneSwitcher& switcher, Way way) {
  co_yield Until([] { return !JXT::PauseManager::IsPaused(); });
  (switcher.*way)();
}

// No room is left while the child looks at the pause box: what is to lead away waits for its end.
bool WaitsForPause(SceneSwitcher& switcher, Way way) {
  if (!JXT::PauseManager::IsPaused()) return false;
  switcher.StartRoutine(TakeAfterPause(switcher, way));
  return true;
}

}  // namespace

void SceneSwitcher::OnEnabled() {
  NextScene = Scenes::None;
  Hear(FinishScene, {this, &SceneSwitcher::LoadNextScene});
  Hear(FinishSceneWithDelay, {this, &SceneSwitcher::LoadNextSceneWithDelay});
  Hear(FinishNGoToPrevios, {this, &SceneSwitcher::TryToLoadPreviosScene});
}

void SceneSwitcher::FinishOrGoBack() {
  NextScene == Scenes::None ? FinishNGoToPrevios() : FinishScene();
}

void SceneSwitcher::LoadNextScene() {
  if (_isLeaving || WaitsForPause(*this, &SceneSwitcher::LoadNextScene)) return;
  if (NextScene == Scenes::None) NextScene = _nextScene;
  SceneSwitched();
  StartSceneRoutine(LoadAfter(1));
}

void SceneSwitcher::LoadNextSceneWithDelay(float second) {
  After(Seconds(second), {this, &SceneSwitcher::LoadNextScene});
}

void SceneSwitcher::TryToLoadPreviosScene() {
  if (_isLeaving || WaitsForPause(*this, &SceneSwitcher::TryToLoadPreviosScene)) return;
  const Scenes previous = SceneLoader::GetPreviousScene();
  if (previous == Scenes::None || previous == SceneLoader::GetCurrentScene()) {
    return LoadNextScene();
  }
  NextScene = previous;
  StartSceneRoutine(LoadAfter(2));
}

Routine SceneSwitcher::LoadAfter(float seconds) {
  _isLeaving = true;
  HospitalHall::WayOut::Begin();  // no button leads elsewhere any more
  co_yield Seconds(seconds);
  co_yield LastWord::Said();
  _isLeaving = false;
  if (!SceneLoader::IsLoadingLevel()) SceneLoader::SwitchToScene(NextScene);
}

}  // namespace Tavimor
