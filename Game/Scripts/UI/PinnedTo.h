#pragma once

#include "engine/Engine.h"

namespace Tavimor {

// Keeps a part of an interface over a point of the scene, wherever the camera is.
class PinnedTo : public Component {
  SCENE(PinnedTo, Component, _point)

 private:
  void OnLateFrame() override { transform().SetPosition(Vec2(_point->position())); }

  Ref<Transform> _point;
};

}  // namespace Tavimor
