#pragma once

#include "engine/Engine.h"

namespace Tavimor {

// Within a second to a place, on a way that is lifted by `height` in its middle.
inline Tween Hop(Transform& what, Vec3 place, float height) {
  MoveTo(what, Vec3(0, height, 0), 0.5f).Relative().Loops(2, Loop::BackAndForth);
  return MoveTo(what, place - what.position(), 1).Relative();
}

}  // namespace Tavimor
