#include "Game/Scripts/Effects/Wiggle.h"

namespace Tavimor {

namespace {
constexpr float kSeconds = 0.5f;
constexpr float kStrength = 0.07f;  // at first, as a share of its size
constexpr float kSwings = 2.5f;
}  // namespace

void Wiggle::Start(SceneObject& thing) {
  auto wiggle = thing.Get<Wiggle>();
  if (!wiggle) wiggle = &thing.Add<Wiggle>();
  wiggle->_time = 0;
  wiggle->SetEnabled(true);
}

void Wiggle::OnLateFrame() {
  _time += Time::Delta();
  if (_time >= kSeconds) return SetEnabled(false);
  const Vec3 size = transform().localScale();
  if (size != _shown) _rest = size;  // the thing's own moves go on
  const float left = 1 - _time / kSeconds;
  const float wide = kStrength * left * std::sin(2 * kPi * kSwings * _time / kSeconds);
  _shown = _rest * Vec3(1 + wide, 1 - wide, 1);
  transform().SetLocalScale(*_shown);
}

void Wiggle::Leave() {
  if (transform().localScale() == _shown) transform().SetLocalScale(_rest);
  _shown.reset();
}

}  // namespace Tavimor
