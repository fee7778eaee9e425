#pragma once

#include "Game/Scripts/GameEnums.h"
#include "core/Runtime/GUI/PointerClickHandler.h"
#include "core/Runtime/SceneManagement/SceneOffer.h"
#include "engine/interface/Controls.h"

// What scenes use to lead to other scenes, and what every scene sets up.

namespace JXT::SceneManagement {

// Opens a scene when it is touched.
class GoToSceneButton : public PointerClickBase {
  SCENE(GoToSceneButton, PointerClickBase, safeTarget, resetGameMode, target, pulsateDuration,
        scaleMultiplier)

 public:
  void Click();  // for code; a finger's touch does nothing while another way is being taken

  std::string safeTarget;  // a scene by name; wins over `target`
  Scenes target{};

 protected:
  void Click(PointerEvent&) override;

 private:
  bool resetGameMode = false;
  float pulsateDuration = 0.5f;  // seconds, there and back
  float scaleMultiplier = 1.1f;
};

// The device's back key opens a scene.
class SwitchBackToScene : public Component {
  SCENE(SwitchBackToScene, Component, sceneName, target_scene, Action)

 public:
  void Action();

 protected:
  void OnEnabled() override;

 private:
  void ProcessKey(Key key);

  std::string sceneName;  // wins over `target_scene`
  Scenes target_scene{};
};

// From the first scene change on, the screen never goes to sleep.
class SleeplessSceneOffer : public SleeplessSceneBaseOffer {
 protected:
  bool IsNeverSleepScreen() const override { return true; }
};

}  // namespace JXT::SceneManagement

namespace Tavimor {

// The main menu leads to the story's beginning until the child has been in the hall, where it ends;
// from then on to the hospital.
class MainMenuButtonPlay : public Component {
  SCENE(MainMenuButtonPlay, Component, _goToSceneButton)

 protected:
  void OnCreated() override;

 private:
  Ref<JXT::SceneManagement::GoToSceneButton> _goToSceneButton;
};

// Its button leaves the scene: for the next one if that is known, or else back.
// No room uses it yet.
class ReturnToPreviosSceneButton : public Component {
  SCENE(ReturnToPreviosSceneButton, Component, SceneSwitch)

 public:
  void SceneSwitch();

 protected:
  void OnEnabled() override;
};

// Keeps the screen from going dark.
class ApplicattionSettings : public Component {
  SCENE(ApplicattionSettings, Component)

 protected:
  void OnStarted() override { Device::SetSleepTimeout(Device::kNeverSleep); }
};

}  // namespace Tavimor

namespace Tavimor::SceneList {

// Its button opens a scene; nothing else may listen to that button.
class SwitchToNextScene : public Component {
  SCENE(SwitchToNextScene, Component, _scene, SwitchToScene)

 public:
  void SwitchToScene();
  void SetScene(Scenes scene) { _scene = scene; }

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  Scenes _scene{};
  Ref<Button> _button;
};

// Fills its object with a button for each value of Scenes that has a file.
class SceneButtons : public Component {
  SCENE(SceneButtons, Component, _pattern)

 private:
  void OnCreated() override;

  Ref<SceneObject> _pattern;  // an inactive button with a text
};

}  // namespace Tavimor::SceneList

namespace Game::Other {

// A pause ends when the scene is left.
class DisablePauseOnSwitchScene : public Component {
  SCENE(DisablePauseOnSwitchScene, Component, ClosePausePanel)

 public:
  void ClosePausePanel();

 protected:
  void OnEnabled() override;
};

// Only one finger plays.
class MultiTouchDisabler : public Component {
  SCENE(MultiTouchDisabler, Component)

 protected:
  void OnCreated() override { Fingers::SetSeveral(false); }
};

}  // namespace Game::Other
