#pragma once

#include "Game/Scripts/CameraTools.h"
#include "Game/Scripts/Finger/Finger.h"
#include "Game/Scripts/HospitalHall/Interaction/RaycastOutput.h"
#include "Game/Scripts/Scenes.h"
#include "Game/Scripts/UI/TransitionMinigameButton.h"

namespace Tavimor::HospitalHall {

// The television's: the camera dives into the screen first.
class TVTRansitionButton : public TransitionMinigameButton, public IPointerClick {
  SCENE(TVTRansitionButton, TransitionMinigameButton, _tvCameraPoint, _nextScene)

 private:
  void Press() override { StayUp(); }  // or it might be gone before the finger is lifted
  void OnPointerClick(PointerEvent&) override;

  Ref<Transform> _tvCameraPoint;
  Scenes _nextScene = Scenes::GeneralAmbulance;
};

// A thing of the hall that leads to a small game: a tap pops its play button up.
class TransitionMinigame : public InteractiveObject, public ITapped {
  SCENE(TransitionMinigame, InteractiveObject, _button)

 private:
  bool OnTapped(Vec2) override;

  Maybe<TransitionMinigameButton> _button;
};

// One that has no play button: a tap on it leads to its game at once, where the GoToSceneButton
// beside it says, which is switched off.
class MinigameToy : public InteractiveObject, public IPointerClick {
  SCENE(MinigameToy, InteractiveObject, OnChosen)

 public:
  Event<> OnChosen;  // the floor is left for its game

 private:
  void OnPointerClick(PointerEvent&) override;
};

// The television, which leads to the ambulance.
class TransitionToAmbulance : public TransitionMinigame {
  SCENE(TransitionToAmbulance, TransitionMinigame)
};

// Points at the television again and again when the child has got the ambulance ready but has never
// touched it.
class TVHelper : public InteractiveObject {
  SCENE(TVHelper, InteractiveObject, _finger, _clickTVKey)

 public:
  static Scenes GetPrevScene();

 private:
  void OnStarted() override;
  void CheckIsTouch(Vec2 point);
  Routine Hint();

  Ref<Finger> _finger;
  std::string _clickTVKey = "ClickTV";  // stored as 1 with the first touch
};

}  // namespace Tavimor::HospitalHall
