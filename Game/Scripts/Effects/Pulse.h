#pragma once

namespace Tavimor {

// Grows by `strength` beyond the scale of rest and shrinks back, leg after leg, until it is killed
// or has done its legs.
inline Tween Pulse(Transform& what, Vec2 rest, float strength, float leg, int legs = kEndless) {
  return ScaleTo(what, WithZ(rest + strength), leg).Loops(legs, Loop::BackAndForth);
}

// The picture on a progress bar cheers: it grows to `scale` and shrinks back.
inline void Cheer(Transform& icon, float scale) {
  CompleteTweens(icon);
  ScaleTo(icon, scale, 0.4f).Loops(2, Loop::BackAndForth);
}

}  // namespace Tavimor
