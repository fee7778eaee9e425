#include "Game/Scripts/FingerTip/PromptWay.h"

#include "engine/physics/Physics.h"

namespace Tavimor::Prompt {

namespace {

Vec2 MiddleToTouch(const Transform& thing) {
  const auto collider = thing.Get<Collider>();
  return collider && collider->live() ? collider->bounds().center() : Vec2(thing.position());
}

}  // namespace

Ref<Transform> PromptWay::PlaceOf(const Ref<Transform>& thing) const {
  if (_to || !thing) return _to;
  const auto knowing = thing->Get<IHavePlace>();
  return knowing ? knowing->Place() : nullptr;
}

Routine PromptWay::Lead(Ref<Transform> finger, Ref<Transform> asked, Vec3 position) const {
  // As in the animations: the finger presses, moves, may stay, lets go and fades.
  constexpr float kSetsOff = 0.4f, kArrives = 1.5f, kStays = 2, kFades = 0.5f;
  const float length = kArrives + (_then == Then::LetGo ? 0 : kStays) + kFades;

  for (float time = 0;; time = std::fmod(time + Time::Delta(), length)) {
    const Ref<Transform> thing = _from.Or(asked), place = PlaceOf(thing);
    const Vec2 from = thing ? MiddleToTouch(*thing) : Vec2(position);
    const Vec2 to = place ? MiddleToTouch(*place) + _offset : from;
    const float gone = std::clamp((time - kSetsOff) / (kArrives - kSetsOff), 0.0f, 1.0f);
    Vec2 at = Lerp(from, to, gone);
    if (Distance(from, to) < _swing) at.y += _swing * std::sin(kPi * gone);
    if (_then == Then::Rub) {
      const float turn = 2 * kPi * std::clamp((time - kArrives) / kStays, 0.0f, 1.0f);
      at += _rub * Vec2(std::sin(3 * turn), std::sin(turn));
    }
    finger->SetPosition(WithZ(at));
    co_yield NextFrame();
  }
}

}  // namespace Tavimor::Prompt
