#include "Game/Scripts/DraggDropSystem/WithinReach.h"

#include "Game/Scripts/Effects/TouchAnswers.h"
#include "engine/interface/Controls.h"

namespace DragDropSystem {

namespace {

constexpr float kGlide = 0.12f;      // seconds, to its place beside the finger
constexpr float kRoomsTurn = 0.15f;  // seconds in which its room may send it somewhere
constexpr float kPassingBy = 0.3f;   // what covers it no longer than this is not avoided
constexpr float kSlideSpeed = 14;    // units a second

// These are lengths in a view that is 10 units high.
constexpr float kLeastMargin = 0.8f, kMostMargin = 1.2f;  // from its middle to the view's edge
constexpr float kFingertip = 0.45f;                       // so much around its middle lies free
constexpr float kSearchStep = 0.25f, kSearchReach = 4;

float ViewUnit() { return Camera::Main()->size() / 5; }

}  // namespace

bool TakesPress(const SceneObject& object) {
  return object.HasLive<IPointerDown>() || object.HasLive<IPointerClick>() ||
         object.HasLive<IBeginDrag>() || object.HasLive<IDrag>() ||
         (object.parent() && TakesPress(*object.parent()));
}

void WithinReach::Follow(Transform& thing, const PointerEvent& finger, Vec3 place, Slides slides) {
  PointerEvent before = finger;
  before.position -= finger.movement;
  Vec2 moved(finger.world() - before.world());
  if (slides == Slides::Sideways) moved.y = 0;
  const Vec2 now = Vec2(thing.position()) + moved;
  thing.SetPosition(WithZ(now, place.z));
  Tavimor::TouchAnswers::Use();
  const auto keeper = Keep(thing, slides);
  if (!keeper) return;
  keeper->_wayToFinger = Vec2(place) - now;
  if (keeper->_glidesFor <= 0) keeper->_glidesFor = kGlide;
}

Ref<WithinReach> WithinReach::Keep(Transform& thing, Slides slides) {
  if (thing.object().beingRemoved()) return nullptr;
  Ref<WithinReach> keeper = thing.Get<WithinReach>();
  if (!keeper) keeper = thing.object().Add<WithinReach>();
  keeper->SetEnabled(true);
  keeper->_slides = slides;
  keeper->_place = thing.position();
  keeper->_leftFor = keeper->_coveredFor = 0;
  return keeper;
}

void WithinReach::KeepWhole(Transform& thing) {
  if (const auto keeper = Keep(thing)) keeper->_whole = true;
}

void WithinReach::Release(Transform& thing) {
  if (const auto keeper = thing.Get<WithinReach>()) keeper->SetEnabled(false);
}

void WithinReach::OnLateFrame() {
  constexpr float kSamePlace = 1e-3f;
  if (Distance(Vec2(transform().position()), _place) > kSamePlace) {
    _glidesFor = 0;
    return SetEnabled(false);
  }
  if (_glidesFor > 0) return Glide();

  const auto grip = GetInChildren<Collider>();
  const bool lies = !Fingers::AtPlay() && grip && grip->live() && TakesPress(grip->object());
  _leftFor = lies ? _leftFor + Time::Delta() : 0;
  if (_leftFor < kRoomsTurn || Time::Delta() == 0) return;

  Vec2 way = WayIntoView(*grip);
  if (Length(way) < kSamePlace) way = WayFromUnderCover(*grip);
  const float length = Length(way), step = kSlideSpeed * Time::Delta();
  if (length > 0) PutAt(_place + way * std::min(1.0f, step / length));
}

void WithinReach::Glide() {
  const Vec2 way = _wayToFinger * std::min(1.0f, Time::Delta() / _glidesFor);
  _glidesFor -= Time::Delta();
  _wayToFinger -= way;
  PutAt(_place + way);
}

Vec2 WithinReach::WayIntoView(const Collider& grip) const {
  const Box view = Camera::Main()->view(), area = grip.bounds();
  const Vec2 margin =
      glm::clamp(area.size() / 2.0f, kLeastMargin * ViewUnit(), kMostMargin * ViewUnit());
  const Vec2 way = glm::clamp(area.center(), view.min + margin, view.max - margin) - area.center();
  return _slides == Slides::Sideways ? Vec2(way.x, 0) : way;
}

// To the nearest place in the view where it lies free. A panel over all of them is waited out.
Vec2 WithinReach::WayFromUnderCover(const Collider& grip) {
  _coveredFor = IsCovered(grip) ? _coveredFor + Time::Delta() : 0;
  if (_coveredFor < kPassingBy) return Vec2(0);

  const Vec2 start = _place;
  const int turn = _slides == Slides::Sideways ? 180 : 45;
  for (float distance = kSearchStep; distance <= kSearchReach; distance += kSearchStep) {
    for (int angle = 0; angle < 360; angle += turn) {
      const Vec2 way = Turned({distance * ViewUnit(), 0}, static_cast<float>(angle));
      PutAt(start + way);
      const bool free = Length(WayIntoView(grip)) < 0.01f && !IsCovered(grip);
      PutAt(start);
      if (free) return way;
    }
  }
  _coveredFor = 0;
  return Vec2(0);
}

bool WithinReach::IsCovered(const Collider& grip) const {
  for (const Vec2 side : {Vec2(0), Vec2(1, 0), Vec2(-1, 0), Vec2(0, 1), Vec2(0, -1)}) {
    const Vec2 point = grip.bounds().center() + side * kFingertip * ViewUnit();
    if (!grip.Contains(point)) continue;
    const SceneObject* top = Fingers::ObjectAt(Camera::Main()->WorldToScreen(WithZ(point))).get();
    while (top && top != &object()) top = top->parent();
    if (!top) return true;
  }
  return _whole && TouchesButton(grip);
}

bool WithinReach::TouchesButton(const Collider& grip) const {
  const Box area = grip.bounds();
  for (const float x : {-0.3f, 0.0f, 0.3f}) {
    for (const float y : {-0.3f, 0.0f, 0.3f}) {
      const Vec2 point = area.center() + Vec2(x, y) * area.size();
      const auto top = Fingers::ObjectAt(Camera::Main()->WorldToScreen(WithZ(point)));
      if (top && top->Get<Button>() && grip.Contains(point)) return true;
    }
  }
  return false;
}

void WithinReach::PutAt(Vec2 place) {
  _place = place;
  transform().SetPosition(WithZ(place, transform().position().z));
}

}  // namespace DragDropSystem
