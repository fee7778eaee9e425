#pragma once

#include "Game/Scripts/Navigation.h"
#include "core/Runtime/Localisation/SlidingPanel.h"

// Goes where the play button leads if the child does nothing for a while. A tap on the scene begins
// the count anew, the settings stop it until the next such tap, the play button for good. It waits
// while a box asks something or the languages are shown, and for the sign-in of a player from a
// campaign.
class AutoLoadMainMenu : public Component {
  SCENE(AutoLoadMainMenu, Component, _button, _goToSceneButton, _settingsButton, _blocker,
        _languages, _duration, UnPauseAutoLoad)

 public:
  void UnPauseAutoLoad();

 private:
  enum class Phase { WaitsForSignIn, Counts, Over };

  void OnEnabled() override;
  void OnStarted() override;
  void OnDisabled() override { StopAutoLoad(); }
  void StartGame();
  Routine CountDown();
  void LoadNextScene();
  void StopAutoLoad() { _tween.Stop(); }
  void ResetAutoLoad();

  Ref<Button> _button;  // play
  Ref<JXT::SceneManagement::GoToSceneButton> _goToSceneButton;
  Ref<Button> _settingsButton;
  Ref<JXT::PointerClickHandler> _blocker;  // behind everything else
  Maybe<JXT::Localization::SlidingPanel> _languages;
  float _duration = 10;  // real seconds

  Phase _phase = Phase::WaitsForSignIn;
  RoutineHandle _tween;
};
