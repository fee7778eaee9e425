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

 public:
  void GlideToTheEndNear(float x);  // where no place is cut
  float Target() const { return _tragetPosition; }

 protected:
  void OnEnabled() override;
  void OnStarted() override;
  void OnFrame() override;

 private:
  // On a screen of another shape the view's left edge stays where it is, so that no place lies
  // below the button there. A narrow one has no room for that at the right end.
  float LeftEnd() const { return _leftBorderTransform->position().x + Wider(); }
  float RightEnd() const { return _rightBorderTransform->position().x + std::max(0.0f, Wider()); }
  float Wider() const;  // by how much half the view is so, than at 16:9; below 0 if narrower

  float _speed = 4;
  Ref<Transform> _leftBorderTransform, _rightBorderTransform;  // for the middle of a 16:9 view
  float _startPosition = 0;                                    // the x where the finger came down
  float _tragetPosition = 0;                                   // the x that it glides to
  bool _isSent = false;                                        // there, until a finger holds it
  float _wider = 0;                                            // as it was in the last frame
};

// At an edge of the view: it shows what lies beyond, as long as something does, and leads there.
class Signpost : public Component, public IPointerClick {
  SCENE(Signpost, Component, _map, _end)

 protected:
  void OnStarted() override { transform().SetLocalScale(Vec3(0)); }
  void OnFrame() override;
  void OnPointerClick(PointerEvent&) override;

 private:
  Ref<CameraMovement> _map;
  Ref<Transform> _end;  // of the map
  bool _isUp = false;
};

// Leads the child on: to friends who wait at an open place, or to the cheapest one that it has the
// coins for, or back to the hospital, where it earns some. The line that says so is heard while
// that is in view; the map glides there if the child leaves it alone.
class MapGuide : public Component, public IHavePrompt {
  SCENE(MapGuide, Component, _coin, _hospital, _atOnce, _toTheLeft, _toTheRight)

 protected:
  void OnEnabled() override;
  void OnStarted() override { _leading = StartRoutine(Welcome()); }
  void OnFrame() override;

 private:
  Routine Welcome();
  Routine Answer();  // to a tap on what is too dear
  Routine Open(SceneProduct place);
  Ref<BuyButton> NextPlace() const;  // none: it is time to go back
  void Lead(Ref<BuyButton> place, Ref<ParametersPrompt> how);
  void BringIntoView();
  void PointAt(Ref<Transform> thing);

  Ref<SceneObject> _coin;  // in the purse; its copies fly to a place that is paid for
  Ref<Transform> _hospital;
  Ref<ParametersPrompt> _atOnce;           // for a hand that answers a tap
  Ref<Transform> _toTheLeft, _toTheRight;  // signposts to what lies off the screen
  RoutineHandle _leading;
  Ref<ParametersPrompt> _how;
  Ref<Transform> _goal, _shown;  // the hand may show a signpost first
  Ref<BuyButton> _open;          // the goal, if friends wait there
  std::string _voice;            // says what to do there
};

}  // namespace Tavimor::AmbulanceGeneral
