#pragma once

namespace Tavimor {

// Shakes a thing's size for half a second, over whatever else moves or scales it meanwhile: it
// touches no more than at rest, and nothing is left of it afterwards.
//
//   Wiggle::Start(*box);
class Wiggle : public Component {
  SCENE(Wiggle, Component)

 public:
  static void Start(SceneObject& thing);

 protected:
  void OnDisabled() override { Leave(); }

 private:
  void OnPhysicsStep() override { Leave(); }
  void OnLateFrame() override;
  void Leave();

  float _time = 0;
  Vec3 _rest{1};               // its size without the wiggle
  std::optional<Vec3> _shown;  // with it; none while it is at rest
};

}  // namespace Tavimor
