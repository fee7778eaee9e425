#pragma once

#include "Game/Scripts/Finger/Finger.h"
#include "Game/Scripts/Navigation.h"

namespace Tavimor::HospitalHall {

// A play button that pops up for a while; hand and voice show that it is to be tapped. A press
// leads where the GoToSceneButton beside it says.
class TransitionMinigameButton : public Component, public IPointerDown {
  SCENE(TransitionMinigameButton, Component, _finger, PopUp, PopDown, SwitchScene)

 public:
  void PopUp();
  void PopDown();
  void SwitchScene();

 protected:
  void OnStarted() override;
  void OnPointerDown(PointerEvent&) override;
  virtual void Press() { SwitchScene(); }
  void StayUp();        // for a while
  void StopPointing();  // it stays up

 private:
  static constexpr float kMove = 1, kShown = 2;  // seconds, up or down, and in between

  Routine Stay();

  Ref<Finger> _finger;
  Ref<JXT::SceneManagement::GoToSceneButton> _goToSceneButton;
  Tween _scale;
  RoutineHandle _stay;
};

}  // namespace Tavimor::HospitalHall
