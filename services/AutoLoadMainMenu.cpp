#include "services/AutoLoadMainMenu.h"

#include "Game/Scripts/SceneLoader.h"
#include "services/AnonymousAuthentication.h"

void AutoLoadMainMenu::OnEnabled() {
  _blocker->click += {this, &AutoLoadMainMenu::UnPauseAutoLoad};
}

void AutoLoadMainMenu::OnStarted() {
  _settingsButton->OnClick += {this, &AutoLoadMainMenu::StopAutoLoad};
  _button->OnClick += {this, &AutoLoadMainMenu::ResetAutoLoad};
  if (Clients::Get<Attribution>().Organic() || AnonymousAuthentication::HasSucceeded()) {
    StartGame();
  } else {
    AnonymousAuthentication::OnSuccessfullyAuthentication += {this, &AutoLoadMainMenu::StartGame};
  }
}

void AutoLoadMainMenu::OnDisabled() {
  StopAutoLoad();
  AnonymousAuthentication::OnSuccessfullyAuthentication -= {this, &AutoLoadMainMenu::StartGame};
  if (_blocker) _blocker->click -= {this, &AutoLoadMainMenu::UnPauseAutoLoad};
}

void AutoLoadMainMenu::StartGame() {
  if (_phase != Phase::WaitsForSignIn) return;
  _phase = Phase::Counts;
  UnPauseAutoLoad();
}

void AutoLoadMainMenu::UnPauseAutoLoad() {
  if (_phase != Phase::Counts) return;
  StopAutoLoad();
  _tween = After(RealSeconds(_duration), {this, &AutoLoadMainMenu::LoadNextScene});
}

void AutoLoadMainMenu::ResetAutoLoad() {
  _phase = Phase::Over;
  StopAutoLoad();
}

void AutoLoadMainMenu::LoadNextScene() {
  if (!JXT::SceneLoader::IsLoadingLevel())
    JXT::SceneLoader::SwitchToScene(_goToSceneButton->target);
}
