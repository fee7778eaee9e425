#include "Game/Scripts/Effects/Wiggle.h"

namespace Tavimor {

namespace {
constexpr float kStrength = 0.07f;  // at first, as a share of its size
constexpr float kSwings = 2.5f;
}  // namespace

Wiggle& Wiggle::Of(SceneObject& thing) {
  const auto wiggle = thing.Get<Wiggle>();
  return wiggle ? *wiggle : thing.Add<Wiggle>();
}

void Wiggle::Start(SceneObject& thing) {
  Wiggle& wiggle = Of(thing);
  wiggle._time = 0;
  wiggle.SetEnabled(true);
  if (wiggle._along) Start(*wiggle._along);
}

void Wiggle::Hold(SceneObject& thing, bool held) {
  if (held) Of(thing).SetEnabled(true);
  if (const auto wiggle = thing.Get<Wiggle>()) wiggle->_heldSize.SetHeld(held);
}

void Wiggle::OnLateFrame() {
  _time += Time::Delta();
  const bool isOver = _time >= kSeconds;
  const float held = _heldSize.now();
  if (isOver && held == 1 && !_heldSize.held()) return SetEnabled(false);
  const Vec3 size = transform().localScale();
  if (size != _shown) _rest = size;  // the thing's own moves go on
  const float left = isOver ? 0 : 1 - _time / kSeconds;
  const float wide = kStrength * left * std::sin(2 * kPi * kSwings * _time / kSeconds);
  _shown = _rest * Vec3(held * (1 + wide), held * (1 - wide), 1);
  transform().SetLocalScale(*_shown);
}

void Wiggle::Leave() {
  if (transform().localScale() == _shown) transform().SetLocalScale(_rest);
  _shown.reset();
}

}  // namespace Tavimor
