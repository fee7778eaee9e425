#pragma once

namespace engine {

enum class Ease {
  Linear,
  InSine,
  OutSine,
  InOutSine,
  InQuad,
  OutQuad,
  InOutQuad,
  InCubic,
  OutCubic,
  InOutCubic,
  InQuart,
  OutQuart,
  InOutQuart,
  InQuint,
  OutQuint,
  InOutQuint,
  InExpo,
  OutExpo,
  InOutExpo,
  InCirc,
  OutCirc,
  InOutCirc,
  InBack,
  OutBack,
  InOutBack,
  InElastic,
  OutElastic,
  InOutElastic,
  InBounce,
  OutBounce,
  InOutBounce,
};
constexpr Ease kDefaultEase = Ease::OutQuad;
// `share` of the way and the result lie around 0..1; `overshoot` is for Back, `amplitude` and
// `period` are for Elastic.
float Eased(Ease ease, float share, float overshoot = 1.70158f, float amplitude = 1,
            float period = 0.3f);

}  // namespace engine
