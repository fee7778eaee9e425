#pragma once

#include "Game/Scripts/Navigation.h"

namespace Tavimor::HospitalHall {

// A play button that pops up for a while. A press leads where the GoToSceneButton beside it says.
class TransitionMinigameButton : public Component, public IPointerDown {
  SCENE(TransitionMinigameButton, Component, PopUp, PopDown, SwitchScene)

 public:
  void PopUp();
  void PopDown();
  void SwitchScene();

 protected:
  void OnStarted() override;
  void OnPointerDown(PointerEvent&) override { SwitchScene(); }

 private:
  Ref<JXT::SceneManagement::GoToSceneButton> _goToSceneButton;
  Tween _scale;
  DelayHandle _popDown;
};

}  // namespace Tavimor::HospitalHall
