#pragma once

#include "Game/Scripts/Ambulance/GeneralAmbulance/BuyButton.h"
#include "Game/Scripts/Bank.h"
#include "Game/Scripts/FingerTip/IHavePrompt.h"
#include "Game/Scripts/UI/TransitionMinigameButton.h"

// What the map has beside its places.
namespace Tavimor::AmbulanceGeneral {

// The balance, in the text on its object.
class Coins : public UICions {
  SCENE(Coins, UICions)
};

// A touch pops up the button that leads to a small game.
class MiniGameButton : public Component, public IPointerDown {
  SCENE(MiniGameButton, Component, _button)

 protected:
  void OnPointerDown(PointerEvent&) override;

 private:
  Ref<HospitalHall::TransitionMinigameButton> _button;
  bool _isDown = false;
};

// Glides to the map's right end, and then wherever a finger drags the map.
class CameraMovement : public Component {
  SCENE(CameraMovement, Component, _speed, _leftBorderTransform, _rightBorderTransform)

 protected:
  void OnStarted() override { _tragetPosition = _rightBorderTransform->position().x; }
  void OnFrame() override;

 private:
  float _speed = 4;
  Ref<Transform> _leftBorderTransform, _rightBorderTransform;  // for the middle of the view
  float _startPosition = 0;                                    // the x where the finger came down
  float _tragetPosition = 0;                                   // the x that it glides to
};

// Leads the child to its first drive: the hand shows an open place, or the cheapest one that it has
// the coins for. What is paid flies there from the purse.
class MapGuide : public Component, public IHavePrompt {
  SCENE(MapGuide, Component, _coin)

 protected:
  void OnEnabled() override;
  void OnStarted() override { StartRoutine(Begin()); }

 private:
  Routine Begin();
  Routine Open(SceneProduct place);
  void PointAt(const BuyButton& place);

  Ref<SceneObject> _coin;  // in the purse; its copies fly
};

// Keeps an interface element over a point of the map, wherever the camera is.
class MapLabel : public Component {
  SCENE(MapLabel, Component, _point)

 protected:
  void OnLateFrame() override { transform().SetPosition(Vec2(_point->position())); }

 private:
  Ref<Transform> _point;
};

}  // namespace Tavimor::AmbulanceGeneral
