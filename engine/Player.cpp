#include "engine/Player.h"

#include "engine/interface/Interface.h"
#include "engine/physics/Physics.h"
#include "engine/drawing/Sprite.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

// The middle of what can be touched or seen of it.
Vec2 Middle(const SceneObject& object, bool& onScreen) {
  if (auto* rect = dynamic_cast<const RectTransform*>(&object.transform())) {
    const auto corners = rect->WorldCorners();
    const Vec2 middle = (corners[0] + corners[2]) * 0.5f;
    if (auto canvas = object.GetInParents<Canvas>()) {
      onScreen = true;
      return canvas->ToScreen(middle);
    }
    return middle;
  }
  if (auto collider = object.GetInChildren<Collider>()) return collider->bounds().center();
  if (auto sprite = object.GetInChildren<SpriteRenderer>()) return sprite->bounds().center();
  return Vec2(object.transform().position());
}

}  // namespace

Target Target::operator+(Vec2 more) const {
  Target moved = *this;
  moved.offset += more;
  return moved;
}

Ref<SceneObject> Player::Find(const Target& target) const {
  if (target.object || target.name.empty()) return target.object;
  // The name may stand for several things; the child touches the one that is there.
  for (SceneObject* top : TopObjects()) {
    for (auto& at : top->GetAllInChildren<Transform>()) {
      const std::string path = at->object().Path();
      if (at->name() == target.name || path == target.name || path.ends_with("/" + target.name)) {
        return at->object();
      }
    }
  }
  return nullptr;
}

Vec2 Player::ScreenPoint(const Target& target) const {
  const auto camera = Camera::Main();
  Vec2 point = target.point;
  if (const auto object = Find(target)) {
    bool onScreen = false;
    point = Middle(*object, onScreen);
    if (onScreen) {
      if (target.offset == Vec2(0) || !camera) return point;
      return point + camera->WorldToScreen(WithZ(target.offset)) - camera->WorldToScreen(Vec3(0));
    }
  } else if (!target.name.empty()) {
    Trouble("there is no " + target.name);
  }
  return camera ? camera->WorldToScreen(WithZ(point + target.offset)) : point + target.offset;
}

void Player::Wait(float seconds) {
  for (float passed = 0; passed < seconds - kFrame / 2; passed += kFrame) {
    World::Get().Frame(kFrame);
  }
}

bool Player::WaitFor(const std::string& what, const std::function<bool()>& condition,
                     float atMost) {
  for (float passed = 0; passed < atMost; passed += kFrame) {
    if (condition()) return true;
    World::Get().Frame(kFrame);
  }
  Trouble(Join("waited ", atMost, " s for ", what, " in ", Scene::Active().name()));
  return false;
}

bool Player::WaitForScene(const std::string& name, float atMost) {
  return WaitFor(
      "scene " + name, [&] { return Scene::Active().name() == name; }, atMost);
}

void Player::Press(const Target& what) {
  _finger = ScreenPoint(what);
  if (const auto object = Find(what)) {
    // The press may be taken by a part of it, or by something that it is a part of.
    const auto under = Fingers::ObjectAt(_finger);
    bool reached = false;
    for (auto* at = under.get(); at; at = at->parent()) reached |= at == object.get();
    for (auto* at = object.get(); at; at = at->parent()) reached |= at == under.get();
    if (!reached) {
      Trouble(object->Describe() + " can't be touched: " +
              (under ? under->Describe() + " lies over it" : "there is nothing to touch"));
    }
  }
  Fingers::Press(0, _finger);
  Wait(kFrame);
}

void Player::MoveTo(const Target& to, float seconds) {
  const Vec2 from = _finger, there = ScreenPoint(to);
  for (float passed = kFrame; passed < seconds; passed += kFrame) {
    Fingers::MoveTo(0, Lerp(from, there, passed / seconds));
    Wait(kFrame);
  }
  _finger = there;
  Fingers::MoveTo(0, _finger);
  Wait(kFrame);
}

void Player::Lift() {
  Fingers::Lift(0);
  Wait(kFrame);
}

void Player::Tap(const Target& what) { Hold(what, 0.06f); }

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

void Player::Press(Key key) {
  Keys::Press(key);
  Wait(2 * kFrame);
  Keys::Lift(key);
  Wait(kFrame);
}

void Player::Do(const std::string& step) {
  std::istringstream words(step);
  std::string deed, first, second;
  words >> deed >> first >> second;
  // "3,-1.5" is a point of the world; "_" stands for a blank where no name is written with it.
  auto target = [this](std::string word) -> Target {
    Vec2 point(0);
    char comma = 0;
    if (std::istringstream in(word); in >> point.x >> comma >> point.y && comma == ',')
      return point;
    if (!Has(word)) std::replace(word.begin(), word.end(), '_', ' ');
    return word;
  };
  auto seconds = [](const std::string& word) { return std::strtof(word.c_str(), nullptr); };
  if (deed == "tap") {
    Tap(target(first));
  } else if (deed == "hold") {
    Hold(target(first), seconds(second));
  } else if (deed == "drag") {
    Drag(target(first), target(second));
  } else if (deed == "press") {
    Press(target(first));
  } else if (deed == "move") {
    MoveTo(target(first));
  } else if (deed == "lift") {
    Lift();
  } else if (deed == "wait") {
    Wait(seconds(first));
  } else if (deed == "key") {
    Press(EnumFromName<Key>(first).value_or(Key::None));
  } else {
    Trouble("unknown step: " + step);
  }
}

bool Player::Has(const std::string& name) const { return bool(Find(name)); }

void Player::Trouble(const std::string& what) const {
  OnTrouble ? OnTrouble(what) : LogError("play: ", what);
}

}  // namespace engine
