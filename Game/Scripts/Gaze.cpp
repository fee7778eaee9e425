#include "Game/Scripts/Gaze.h"

#include "Game/Scripts/PatientVoice.h"

namespace Tavimor {

namespace {

// What draws all eyes now.
struct Sight {
  Vec2 at;
  Ref<SceneObject> whole;  // who is held, or who speaks
};

Ref<SceneObject> held;                  // what the finger was put on
std::vector<Ref<EyeCatcher>> catchers;  // that are shown, the latest last

bool IsSeen(const Component& part, const Camera& camera) {
  return camera.view().Contains(part.transform().position());
}

std::optional<Sight> Look() {
  const auto camera = Camera::Main();
  if (!camera) return std::nullopt;
  for (const FingerState& finger : Fingers::All()) {
    if (finger.phase == FingerPhase::Ended) continue;
    if (finger.phase == FingerPhase::Began) {
      held = Fingers::ObjectAt(finger.position);
      if (held && held->layer() == Layers::Number("Grip")) held = held->parent();
    }
    return Sight{camera->ScreenToWorld(finger.position), held};
  }
  if (const auto speaker = PatientVoice::Speaker()) {
    const auto eyes = speaker->GetInChildren<Gaze>();
    if (eyes && IsSeen(*eyes, *camera)) return Sight{eyes->transform().position(), speaker};
  }
  for (auto each = catchers.rbegin(); each != catchers.rend(); ++each) {
    const EyeCatcher& catcher = **each;
    if (!catcher.IsPausing() && IsSeen(catcher, *camera)) {
      return Sight{catcher.transform().position(), nullptr};
    }
  }
  return std::nullopt;
}

// Once a frame for all eyes. What is gone is looked after for a moment.
const std::optional<Sight>& Now() {
  constexpr float kAfterwards = 0.6f;  // seconds
  static std::optional<Sight> sight;
  static int64_t frame = -1;
  static float left = 0;
  const int64_t before = std::exchange(frame, Time::Frame());
  if (before == frame) return sight;
  if (before + 1 != frame) sight.reset();
  if (const auto seen = Look()) {
    sight = seen;
    left = kAfterwards;
  } else if ((left -= Time::Delta()) <= 0) {
    sight.reset();
  }
  return sight;
}

bool IsIn(const SceneObject& part, const Ref<SceneObject>& whole) {
  const SceneObject* at = whole ? &part : nullptr;
  while (at && whole != at) at = at->parent();
  return at;
}

}  // namespace

void EyeCatcher::OnEnabled() {
  catchers.push_back(this);
  _since = Time::Now();
}

void EyeCatcher::OnDisabled() { std::erase(catchers, this); }

bool EyeCatcher::IsPausing() const {
  return _pause > 0 && std::fmod(Time::Now() - _since, 2 * _pause) >= _pause;
}

// In units of the figure.
Vec2 Gaze::WayTo(Vec2 seen) const {
  return Vec2(transform().ToLocal(WithZ(seen, transform().position().z)));
}

void Gaze::OnLateFrame() {
  constexpr float kFarthest = 7;                   // picture units
  constexpr float kLeast = 1.5f, kLong = 9;        // likewise
  constexpr float kInFront = 1.4f;                 // how far before the eyes all things are
  constexpr float kRest = 0.15f, kLater = 0.015f;  // seconds; for each unit that a thing is away
  const auto& sight = Now();
  if (_glance < 1) {
    _glance = std::min(1.0f, _glance + Time::Delta() / _lasts);
    _way = Lerp(_from, _to, Smooth(_glance));
    if (_glance == 1) _blinks = false;
    return;
  }
  const bool aside = sight && !IsIn(object(), sight->whole);
  if (!aside && _to == Vec2(0)) return;
  const Vec2 thing = aside ? WayTo(sight->at) : Vec2(0);
  const Vec2 wanted = thing * kFarthest / Length(WithZ(thing, kInFront));
  const float way = Distance(wanted, _to);
  if (aside && way < kLeast) return;
  if ((_rest -= Time::Delta()) > 0) return;
  _rest = kRest + kLater * Length(thing);
  _from = _way;
  _to = wanted;
  _glance = 0;
  _lasts = Lerp(0.1f, 0.2f, way / kLong);
  _blinks = way >= kLong;
}

std::shared_ptr<Picture> Gaze::Behind(const std::shared_ptr<Picture>&, float&, Colour& colour) {
  if (!_blinks) return nullptr;
  colour = _closed->colour() * colour;
  return _closed->picture();
}

std::shared_ptr<Picture> Gaze::Changed(std::shared_ptr<Picture> picture, float&) {
  if (_blinks) return nullptr;
  const Vec2 way = glm::round(_way * 2.0f) / 2.0f;
  if (way == Vec2(0)) return picture;
  if (!_eyes || !_eyes->Are(*picture)) {
    _eyes = Eyes::Of(*picture);
    _turned = nullptr;
  }
  if (!_turned || way != _turnedBy) _turned = _eyes->Looking(way);
  _turnedBy = way;
  return _turned;
}

}  // namespace Tavimor
