#include "Game/Scripts/Dravellis/Parameters.h"

namespace Dravellis {

Tween TweenParams::Fill(const Tween& tween) const {
  if (!tween.job()) LogError("Provided tween was null.");
  if (!tween || tween.elapsed() > 0) return tween;
  return tween.Eased(ease).Delay(delay).On(clock()).Loops(loops == 0 ? 1 : loops, loopType);
}

TransformParams TransformParams::Of(const Transform& transform) {
  return {transform.localPosition(), transform.localAngles(), transform.localScale()};
}

void TransformParams::Fill(Transform& transform, Relative to) const {
  const bool local = to == Relative::Self;
  if (position) local ? transform.SetLocalPosition(*position) : transform.SetPosition(*position);
  if (rotation) local ? transform.SetLocalAngles(*rotation) : transform.SetAngles(*rotation);
  if (scale) transform.SetLocalScale(*scale);
}

}  // namespace Dravellis
