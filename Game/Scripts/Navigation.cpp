#include "Game/Scripts/Navigation.h"

#include "Game/Scripts/Effects/Pulse.h"
#include "Game/Scripts/Extensions/Constants.h"
#include "Game/Scripts/SceneLoader.h"
#include "Game/Scripts/SceneLock.h"
#include "Game/Scripts/SceneSwitcher.h"
#include "audio/AudioController.h"
#include "core/Runtime/Services/AnalyticsManager.h"
#include "core/Runtime/Services/KeyListener.h"
#include "core/Runtime/Services/PauseManager.h"

namespace JXT::SceneManagement {
namespace {

void Open(const std::string& name, Scenes scene) {
  if (name.empty()) {
    SceneLoader::SwitchToScene(scene);
  } else {
    SceneLoaderBase::SwitchToScene(name);
  }
}

// The scene is being left already: the first way counts.
bool IsWayTaken() {
  return Tavimor::HospitalHall::WayOut::underWay() || SceneLoaderBase::IsLoadingLevel();
}

const InitializeSceneOffer<SleeplessSceneOffer> kSleeplessOffer;

}  // namespace

void GoToSceneButton::Click(PointerEvent&) {
  if (!IsWayTaken()) Click();
}

void GoToSceneButton::Click() {
  if (resetGameMode) AnalyticsManager::game_mode = 0;
  AudioController::PlaySound("Click");
  KillTweens(transform());
  Tavimor::Pulse(transform(), Vec2(1), scaleMultiplier - 1, pulsateDuration / 2, 2)
      .OnEnd({this, [this] { transform().SetLocalScale(1); }});
  Open(safeTarget, target);
}

void SwitchBackToScene::OnEnabled() {
  KeyListener::AddKey(Key::Escape);
  Hear(KeyListener::OnKeyPressed(), {this, &SwitchBackToScene::ProcessKey});
}

void SwitchBackToScene::ProcessKey(Key key) {
  if (key == Key::Escape && !IsWayTaken()) Action();
}

void SwitchBackToScene::Action() { Open(sceneName, target_scene); }

}  // namespace JXT::SceneManagement

namespace Tavimor {

void MainMenuButtonPlay::OnCreated() {
  const bool isStoryToCome = Store::GetInt(Constants::tutorial, 1) == 1;
  _goToSceneButton->target = isStoryToCome ? Scenes::StreetCutScene : Scenes::HospitalHallZeroFloor;
}

void ReturnToPreviosSceneButton::OnEnabled() {
  Hear(Get<Button>()->OnClick, {this, &ReturnToPreviosSceneButton::SceneSwitch});
}

void ReturnToPreviosSceneButton::SceneSwitch() { SceneSwitcher::FinishOrGoBack(); }

}  // namespace Tavimor

namespace Tavimor::SceneList {

void SwitchToNextScene::OnEnabled() {
  _button = Get<Button>();
  _button->OnClick += {this, &SwitchToNextScene::SwitchToScene};
}

void SwitchToNextScene::OnDisabled() {
  if (_button) _button->OnClick.Clear();
}

void SwitchToNextScene::SwitchToScene() { JXT::SceneLoader::SwitchToScene(_scene); }

void SceneButtons::OnCreated() {
  for (const auto& each : EnumValues<Scenes>()) {
    const std::string name(each.text);
    if (!Scene::Exists(name) || static_cast<Scenes>(each.value) == Scenes::SceneList) continue;
    SceneObject& button = Copy(*_pattern, &object());
    button.SetName(name);
    button.Get<SwitchToNextScene>()->SetScene(static_cast<Scenes>(each.value));
    button.GetInChildren<Text>(Inactive::Include)->SetText(name);
    button.SetActive(true);
  }
}

}  // namespace Tavimor::SceneList

namespace Game::Other {

using Tavimor::SceneSwitcher;

void DisablePauseOnSwitchScene::OnEnabled() {
  Hear(SceneSwitcher::SceneSwitched, {this, &DisablePauseOnSwitchScene::ClosePausePanel});
}

void DisablePauseOnSwitchScene::ClosePausePanel() {
  if (!JXT::PauseManager::IsPaused()) return;
  LogError("ClosePausePanel");
  JXT::PauseManager::TogglePause();
}

}  // namespace Game::Other
