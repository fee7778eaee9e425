#include "engine/Player.h"

#include <charconv>
#include <filesystem>

#include "engine/drawing/Painter.h"
#include "engine/drawing/Sprite.h"
#include "engine/interface/Interface.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Names.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

constexpr float kRubStride = 1 / 50.0f;  // of the screen's height: in a frame, and from row to row
constexpr float kPickUpTime = 0.2f;      // seconds in which a thing finds its place at the finger

Vec2 WorldToPixels(Vec2 world) {
  const auto camera = Camera::Main();
  return camera ? camera->WorldToScreen(WithZ(world)) : world;
}

Box Spanned(Vec2 a, Vec2 b) { return {glm::min(a, b), glm::max(a, b)}; }

// What can be touched or seen of it, in pixels.
Box AreaOnScreen(const SceneObject& object) {
  if (auto* rect = dynamic_cast<const RectTransform*>(&object.transform())) {
    const auto corners = rect->WorldCorners();
    if (auto canvas = object.GetInParents<Canvas>()) {
      return Spanned(canvas->ToScreen(corners[0]), canvas->ToScreen(corners[2]));
    }
    return Spanned(WorldToPixels(corners[0]), WorldToPixels(corners[2]));
  }
  const Vec2 place = object.transform().position();
  Box area{place, place};
  if (auto collider = object.GetInChildren<Collider>()) {
    area = collider->bounds();
  } else if (auto sprite = object.GetInChildren<SpriteRenderer>()) {
    area = sprite->bounds();
  }
  return Spanned(WorldToPixels(area.min), WorldToPixels(area.max));
}

int FramesIn(float seconds) { return static_cast<int>(std::ceil(seconds / Player::kFrame - 0.5f)); }

}  // namespace

Target Target::operator+(Vec2 more) const {
  Target moved = *this;
  moved.offset += more;
  return moved;
}

// --- Finding things ---

std::vector<Ref<SceneObject>> Player::All(const std::string& name) const {
  std::string_view path = name;
  size_t number = 0;
  if (const size_t mark = name.rfind('#'); mark != std::string::npos) {
    std::from_chars(name.data() + mark + 1, name.data() + name.size(), number);
    if (number > 0) path = path.substr(0, mark);
  }
  std::vector<Ref<SceneObject>> all;
  FindNamed(TopObjects(), path, Inactive::Skip, [&](SceneObject& found) {
    all.push_back(found);
    return false;
  });
  if (number == 0) return all;
  return number <= all.size() ? std::vector{all[number - 1]} : decltype(all){};
}

Ref<SceneObject> Player::Find(const Target& target) const {
  if (target.name.empty()) return target.object;
  const auto all = All(target.name);
  if (all.empty()) {
    Trouble(Join("there is no ", target.name, " in ", Scene::Active().name()));
    return nullptr;
  }
  // A whole path is no tie with the ends of longer ones.
  if (all.size() > 1 && (all[0]->Path() != target.name || all[1]->Path() == target.name)) {
    Trouble(Join(target.name, " stands for ", all.size(), " things, such as ", all[0]->Path(),
                 " and ", all[1]->Path(), ": say its path, or ", target.name, "#1"));
  }
  return all[0];
}

Box Player::ScreenArea(const Target& target) const {
  const auto object = Find(target);
  const Vec2 point = WorldToPixels(target.point);
  const Box area = object ? AreaOnScreen(*object) : Box{point, point};
  const Vec2 offset = WorldToPixels(target.offset) - WorldToPixels(Vec2(0));
  return {area.min + offset, area.max + offset};
}

Vec2 Player::MiddleOf(const Target& target) const {
  const auto camera = Camera::Main();
  return camera ? Vec2(camera->ScreenToWorld(ScreenPoint(target))) : ScreenPoint(target);
}

// --- Waiting ---

void Player::Frame() {
  _sincePicture += kFrame;
  _untilPicture -= kFrame;
  if (_untilPicture > kFrame / 20) return;
  _untilPicture += betweenPictures;
  World::Get().Frame(std::exchange(_sincePicture, 0.0f));
  AfterFrame();
}

void Player::Wait(float seconds) {
  for (int frames = FramesIn(seconds); frames > 0; --frames) Frame();
}

bool Player::WaitFor(const std::string& what, const std::function<bool()>& condition,
                     float atMost) {
  for (int frames = FramesIn(atMost); !condition(); --frames) {
    if (frames <= 0) {
      Trouble(Join("waited ", atMost, " s for ", what, " in ", Scene::Active().name()));
      return false;
    }
    Frame();
  }
  return true;
}

bool Player::WaitFor(const std::string& thing, float atMost) {
  return WaitFor(thing, [&] { return Has(thing); }, atMost);
}

bool Player::WaitUntilGone(const std::string& thing, float atMost) {
  return WaitFor(thing + " to go", [&] { return !Has(thing); }, atMost);
}

bool Player::WaitForScene(const std::string& name, float atMost) {
  return WaitFor("scene " + name, [&] { return Scene::Active().name() == name; }, atMost);
}

// --- One finger ---

void Player::Press(const Target& what) {
  const auto object = Find(what);
  if (object) BeforePress(*object);
  if (!object) return PressAt(what.name.empty() ? ScreenPoint(what) : Vec2(-1));

  const Vec2 point = ScreenPoint(Target(object) + what.offset);
  // The press may be taken by a part of it, or by something that it is a part of.
  const auto under = Fingers::ObjectAt(point);
  bool reached = false;
  for (auto* at = under.get(); at; at = at->parent()) reached |= at == object.get();
  for (auto* at = object.get(); at; at = at->parent()) reached |= at == under.get();
  if (!Box{Vec2(0), Screen::Size()}.Contains(point)) {
    Trouble(object->Describe() + " can't be touched: it lies outside the screen");
  } else if (!reached) {
    Trouble(object->Describe() + " can't be touched: " +
            (under ? under->Describe() + " lies over it" : "there is nothing to touch"));
  }
  PressAt(point);
}

void Player::PressAt(Vec2 screen) {
  _finger = screen;
  _hanging = Vec2(0);
  Fingers::Press(0, _finger);
  Wait(kFrame);
}

void Player::Slide(Vec2 screen, float seconds) {
  const Vec2 from = std::exchange(_finger, screen);
  for (float passed = kFrame; passed < seconds; passed += kFrame) {
    Fingers::MoveTo(0, Lerp(from, screen, passed / seconds));
    Wait(kFrame);
  }
  Fingers::MoveTo(0, screen);
  Wait(kFrame);
}

void Player::MoveTo(const Target& to, float seconds) { Slide(ScreenPoint(to), seconds); }

void Player::Bring(const Target& held, const Target& to, float seconds) {
  const auto thing = Find(held);
  // A thing shows where it hangs once the drag has begun.
  Slide(_finger + Vec2(0, static_cast<float>(Fingers::DragDistance() + 1)), kFrame);
  Wait(kPickUpTime);
  if (thing) _hanging = ScreenPoint(Target(thing) + held.offset) - _finger;
  Slide(ScreenPoint(to) - _hanging, seconds);
}

void Player::MoveOver(const Target& area, float seconds) { RubOver(ScreenArea(area), seconds); }

void Player::RubOver(const Box& box, float seconds) {
  const float stride = Screen::Size().y * kRubStride;
  // The finger stays just inside, and moves a little even on a mere point.
  const Vec2 reach = glm::max(box.size() / 2.0f - stride / 2, Vec2(stride));
  const Vec2 middle = box.center() - _hanging;
  const int rows = static_cast<int>(std::ceil(2 * reach.y / stride));
  float passed = 0;
  for (int stroke = 0; stroke <= rows || passed < seconds; ++stroke) {
    const int row = std::abs(stroke % (2 * rows) - rows);  // down, and up again
    const Vec2 side(stroke % 2 == 0 ? -1 : 1, 2.0f * static_cast<float>(row) / rows - 1);
    const Vec2 end = middle + side * reach;
    const float time = std::max(1.0f, Distance(_finger, end) / stride) * kFrame;
    Slide(end, time);
    passed += time;
  }
}

void Player::Lift() {
  Fingers::Lift(0);
  do Frame();
  while (_sincePicture > 0);  // the child sees what has come of it
}

// --- Whole gestures ---

void Player::Tap(const Target& what) { Hold(what, 0.2f); }

void Player::Hold(const Target& what, float seconds) {
  Press(what);
  Wait(seconds);
  Lift();
}

void Player::Drag(const Target& what, const Target& to, float seconds) {
  Press(what);
  MoveTo(to, seconds);
  Wait(2 * kFrame);
  Lift();
}

void Player::Carry(const Target& what, const Target& to, float seconds) {
  // Once it is picked up, its name may stand for something else.
  const auto thing = Find(what);
  if (!thing) return;
  Press(Target(thing) + what.offset);
  Bring(thing ? Target(thing) : what, to, seconds);
  Wait(2 * kFrame);
  Lift();
}

void Player::Rub(const Target& area, float seconds) {
  const Box box = ScreenArea(area);
  PressAt(box.center());
  RubOver(box, seconds);
  Lift();
}

void Player::RubWith(const Target& tool, const Target& area, float seconds) {
  const auto thing = Find(tool);
  if (!thing) return;
  const Box box = ScreenArea(area);
  Press(Target(thing) + tool.offset);
  Bring(thing ? Target(thing) : tool, MiddleOf(area));
  RubOver(box, seconds);
  Lift();
}

void Player::Press(Key key) {
  Keys::Press(key);
  Wait(3 * kFrame);
}

void Player::Photograph(const std::string& file) {
  std::error_code toldByWriting;
  std::filesystem::create_directories(std::filesystem::path(file).parent_path(), toldByWriting);
  WriteScreenshot(file);
}

void Player::Trouble(const std::string& what) const {
  OnTrouble ? OnTrouble(what) : LogError("play: ", what);
}

}  // namespace engine
