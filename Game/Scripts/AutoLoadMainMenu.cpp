#include "Game/Scripts/AutoLoadMainMenu.h"

#include "Game/Scripts/SceneLoader.h"
#include "core/Runtime/GUI/WarningPanel.h"
#include "core/Runtime/HiddenMenu/HiddenInformation.h"
#include "services/AnonymousAuthentication.h"

void AutoLoadMainMenu::OnEnabled() {
  Hear(_blocker->click, {this, &AutoLoadMainMenu::UnPauseAutoLoad});
}

void AutoLoadMainMenu::OnStarted() {
  _settingsButton->OnClick += {this, &AutoLoadMainMenu::StopAutoLoad};
  _button->OnClick += {this, &AutoLoadMainMenu::ResetAutoLoad};
  if (Clients::Get<Attribution>().Organic() || AnonymousAuthentication::HasSucceeded()) {
    StartGame();
  } else {
    Hear(AnonymousAuthentication::OnSuccessfullyAuthentication,
         {this, &AutoLoadMainMenu::StartGame});
  }
}

void AutoLoadMainMenu::StartGame() {
  if (_phase != Phase::WaitsForSignIn) return;
  _phase = Phase::Counts;
  UnPauseAutoLoad();
}

void AutoLoadMainMenu::UnPauseAutoLoad() {
  if (_phase != Phase::Counts) return;
  StopAutoLoad();
  _tween = StartRoutine(CountDown());
}

Routine AutoLoadMainMenu::CountDown() {
  for (float waited = 0; waited < _duration;) {
    co_yield NextFrame();
    const bool asking = JXT::WarningPanel::IsShown() || JXT::AccessGateWindow::IsShown() ||
                        (_languages && _languages->shown());
    waited = asking ? 0 : waited + Time::RealDelta();
  }
  LoadNextScene();
}

void AutoLoadMainMenu::ResetAutoLoad() {
  _phase = Phase::Over;
  StopAutoLoad();
}

void AutoLoadMainMenu::LoadNextScene() {
  if (!JXT::SceneLoader::IsLoadingLevel())
    JXT::SceneLoader::SwitchToScene(_goToSceneButton->target);
}
