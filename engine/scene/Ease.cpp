#include "engine/scene/Ease.h"

#include "engine/base/Math.h"

namespace engine {
namespace {

float OutBounce(float x) {
  constexpr float n = 7.5625f, d = 2.75f;
  if (x < 1 / d) return n * x * x;
  if (x < 2 / d) return n * (x - 1.5f / d) * (x - 1.5f / d) + 0.75f;
  if (x < 2.5f / d) return n * (x - 2.25f / d) * (x - 2.25f / d) + 0.9375f;
  return n * (x - 2.625f / d) * (x - 2.625f / d) + 0.984375f;
}

// Each family by its way in; the ways out and in-and-out are mirrored from it.
float In(Ease family, float x, float overshoot, float amplitude, float period) {
  switch (family) {
    case Ease::InSine:
      return 1 - std::cos(x * kPi / 2);
    case Ease::InQuad:
      return x * x;
    case Ease::InCubic:
      return x * x * x;
    case Ease::InQuart:
      return x * x * x * x;
    case Ease::InQuint:
      return x * x * x * x * x;
    case Ease::InExpo:
      return std::pow(2.0f, 10 * (x - 1)) - 0.001f * (1 - x);
    case Ease::InCirc:
      return 1 - std::sqrt(std::max(0.0f, 1 - x * x));
    case Ease::InBack:
      return x * x * ((overshoot + 1) * x - overshoot);
    case Ease::InElastic: {
      const float height = std::max(1.0f, amplitude), wave = period > 0 ? period : 0.3f;
      const float shift = wave / (2 * kPi) * std::asin(1 / height);
      return -height * std::pow(2.0f, 10 * (x - 1)) * std::sin((x - 1 - shift) * (2 * kPi) / wave);
    }
    case Ease::InBounce:
      return 1 - OutBounce(1 - x);
    default:
      return x;
  }
}

}  // namespace

float Eased(Ease ease, float share, float overshoot, float amplitude, float period) {
  if (share <= 0) return 0;
  if (share >= 1) return 1;
  if (ease == Ease::Linear) return share;
  const int place = static_cast<int>(ease) - 1, way = place % 3;
  const Ease family = static_cast<Ease>(place - way + 1);
  if (way == 0) return In(family, share, overshoot, amplitude, period);
  if (way == 1) return 1 - In(family, 1 - share, overshoot, amplitude, period);
  overshoot *= 1.525f;
  period *= 1.5f;
  return share < 0.5f ? In(family, share * 2, overshoot, amplitude, period) / 2
                      : 1 - In(family, 2 - share * 2, overshoot, amplitude, period) / 2;
}

}  // namespace engine
