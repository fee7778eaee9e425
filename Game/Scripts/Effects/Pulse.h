#pragma once

namespace Tavimor {

// Grows by `strength` beyond the scale of rest and shrinks back, leg after leg, until it is killed
// or has done its legs.
inline Tween Pulse(Transform& what, Vec2 rest, float strength, float leg, int legs = kEndless) {
  return ScaleTo(what, WithZ(rest + strength), leg).Loops(legs, Loop::BackAndForth);
}

}  // namespace Tavimor
