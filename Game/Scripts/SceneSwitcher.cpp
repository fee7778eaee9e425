#include "Game/Scripts/SceneSwitcher.h"

#include "Game/Scripts/SceneLoader.h"

namespace Tavimor {

using JXT::SceneLoader;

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
  if (NextScene == Scenes::None) NextScene = _nextScene;
  SceneSwitched();
  LoadAfter(1);
}

void SceneSwitcher::LoadNextSceneWithDelay(float second) {
  After(Seconds(second), {this, &SceneSwitcher::LoadNextScene});
}

void SceneSwitcher::TryToLoadPreviosScene() {
  const Scenes previous =
      EnumFromName<Scenes>(SceneLoader::GetPreviousSceneName()).value_or(Scenes::None);
  if (previous == Scenes::None || previous == SceneLoader::GetCurrentScene()) {
    return LoadNextScene();
  }
  NextScene = previous;
  LoadAfter(2);
}

void SceneSwitcher::LoadAfter(float seconds) {
  After(Seconds(seconds), {this, [] { SceneLoader::SwitchToScene(NextScene); }});
}

}  // namespace Tavimor
