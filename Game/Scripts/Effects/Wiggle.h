#pragma once

#include "engine/interface/Controls.h"

namespace Tavimor {

// Shakes a thing's size for half a second, or shows it a little smaller while it is held, as a
// button: over whatever else moves or scales it meanwhile. It touches no more than at rest, and
// nothing is left of it afterwards.
//
//   Wiggle::Start(*box);
class Wiggle : public Component {
  SCENE(Wiggle, Component, _along)

 public:
  static void Start(SceneObject& thing);
  static void Hold(SceneObject& thing, bool held);

 protected:
  void OnDisabled() override {
    _heldSize = {};
    Leave();
  }

 private:
  static Wiggle& Of(SceneObject& thing);
  void OnPhysicsStep() override { Leave(); }
  void OnLateFrame() override;
  void Leave();

  static constexpr float kSeconds = 0.5f;
  float _time = kSeconds;
  HeldSize _heldSize;
  Maybe<SceneObject> _along;   // wiggles along, as it hides the thing
  Vec3 _rest{1};               // its size without the wiggle
  std::optional<Vec3> _shown;  // with it; none while it is at rest
};

// A button of the game's own, which is a little smaller while it is held.
template <class Base = Component>
class ShrinksWhenHeld : public Base, public IPointerDown, public IPointerUp, public IGivesWay {
 protected:
  virtual bool CanBePressed() const { return true; }
  void OnPointerDown(PointerEvent&) override { Wiggle::Hold(this->object(), CanBePressed()); }
  void OnPointerUp(PointerEvent&) override { Wiggle::Hold(this->object(), false); }
  void OnDisabled() override { Wiggle::Hold(this->object(), false); }
};

}  // namespace Tavimor
