#pragma once

#include <functional>
#include <string>

#include "engine/interface/Pointer.h"

namespace engine {

// Where a finger goes: to an object, by name or path, or to a point of the world.
struct Target {
  Target(const char* name) : name(name) {}
  Target(std::string name) : name(std::move(name)) {}
  Target(SceneObject& object) : object(object) {}
  Target(Vec2 world) : point(world) {}

  Target operator+(Vec2 offset) const;  // in world units

  std::string name;
  Ref<SceneObject> object;
  Vec2 point{0};
  Vec2 offset{0};
};

// Plays like a child, without a screen: it touches things and lets the clock run.
//
//   play.Drag("Cuff", "Arm"); play.Wait(2); play.Tap("Pear");
class Player {
 public:
  static constexpr float kFrame = 0.02f;

  void Wait(float seconds);
  // Both give up after `atMost` seconds, tell it as trouble and answer false.
  bool WaitFor(const std::string& what, const std::function<bool()>& condition, float atMost = 30);
  bool WaitForScene(const std::string& name, float atMost = 30);

  void Tap(const Target& what);
  void Hold(const Target& what, float seconds);
  void Drag(const Target& what, const Target& to, float seconds = 0.5f);
  // The same in steps, with one finger.
  void Press(const Target& what);
  void MoveTo(const Target& to, float seconds = 0.5f);
  void Lift();
  void Press(Key key);

  // One step from text: "tap Play", "hold Button 2", "drag Cuff Arm", "wait 1.5", "key Escape".
  void Do(const std::string& step);

  // Active in the scene, by name or path.
  bool Has(const std::string& name) const;
  Vec2 ScreenPoint(const Target& target) const;

  // What went wrong: a thing is missing, or something else lies over it.
  std::function<void(const std::string&)> OnTrouble;

 private:
  Ref<SceneObject> Find(const Target& target) const;
  void Trouble(const std::string& what) const;

  Vec2 _finger{0};
};

}  // namespace engine
