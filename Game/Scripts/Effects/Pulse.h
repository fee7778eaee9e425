#pragma once

namespace Tavimor {

// To that scale and back to the present one, leg after leg, until it is killed or has done its
// legs.
inline Tween PulseTo(Transform& what, Vec3 scale, float leg, int legs = kEndless) {
  return ScaleTo(what, scale, leg).Loops(legs, Loop::BackAndForth);
}
inline Tween PulseTo(Transform& what, float scale, float leg, int legs = kEndless) {
  return ScaleTo(what, scale, leg).Loops(legs, Loop::BackAndForth);
}

// The same by `strength` beyond the scale of rest.
inline Tween Pulse(Transform& what, Vec2 rest, float strength, float leg, int legs = kEndless) {
  return PulseTo(what, WithZ(rest + strength), leg, legs);
}

// Once there and back.
inline Tween Bounce(Transform& what, Vec3 scale, float leg) { return PulseTo(what, scale, leg, 2); }
inline Tween Bounce(Transform& what, float scale, float leg) {
  return PulseTo(what, scale, leg, 2);
}

// The picture on a progress bar cheers.
inline void Cheer(Transform& icon, float scale) {
  CompleteTweens(icon);
  Bounce(icon, scale, 0.4f);
}

}  // namespace Tavimor
