#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/interface/Pointer.h"

namespace engine {

// Where a finger goes: to an object, or to a point of the world. An object that is active can be
// named: "Pear", by a path as "Pear/Glow" or "Cat/Mouth", or as the second of its name, "Germ#2".
struct Target {
  Target(const char* name) : name(name) {}
  Target(std::string name) : name(std::move(name)) {}
  Target(SceneObject& object) : object(object) {}
  Target(const Ref<SceneObject>& object) : Target(*object) {}
  Target(Vec2 world) : point(world) {}

  Target operator+(Vec2 offset) const;  // in world units

  std::string name;
  Ref<SceneObject> object;
  Vec2 point{0};
  Vec2 offset{0};
};

// A time as a person writes it, "1.5"; none for other texts, and for more than a week.
std::optional<float> ReadSeconds(const std::string& text);

// Plays like a child, without a screen: it touches things and lets the clock run.
//
//   play.Carry("Cuff", "Arm"); play.Wait(2); play.Tap("Pear");
class Player {
 public:
  static constexpr float kFrame = 0.02f;
  float betweenPictures = kFrame;  // seconds; longer ones, as of a slow machine, differ a little

  virtual ~Player() = default;

  void Wait(float seconds);
  // These give up after `atMost` seconds, tell it as trouble and answer false.
  bool WaitFor(const std::string& what, const std::function<bool()>& condition, float atMost = 30);
  bool WaitFor(const std::string& thing, float atMost = 30);  // until it is there
  bool WaitUntilGone(const std::string& thing, float atMost = 30);
  bool WaitForScene(const std::string& name, float atMost = 30);

  void Tap(const Target& what);
  void Hold(const Target& what, float seconds);
  // The finger ends on `to`; a swipe is a quick one.
  void Drag(const Target& what, const Target& to, float seconds = 0.5f);
  // The thing ends on `to`, middle on middle, wherever it hangs from the finger.
  void Carry(const Target& what, const Target& to, float seconds = 0.5f);
  // To and fro over all of the area, once at least, and on until the seconds have passed.
  void Rub(const Target& area, float seconds = 1);
  void RubWith(const Target& tool, const Target& area, float seconds = 1);

  // The same in steps, with one finger.
  void Press(const Target& what);
  void MoveTo(const Target& to, float seconds = 0.5f);
  // Moves what the finger holds, or a part of it such as "Syringe/Tip", onto `to`.
  void Bring(const Target& held, const Target& to, float seconds = 0.5f);
  void MoveOver(const Target& area, float seconds = 1);  // rubs, with what has been brought
  void Lift();
  void Press(Key key);

  void Photograph(const std::string& file);  // the screen, as a PNG

  // One step from text: "tap Play", "hold Button 2", "wait 1.5"; app/help.txt names them all.
  void Do(const std::string& step);
  // Why that text is no step, in one sentence; empty if it is one.
  static std::string Refusal(const std::string& step);

  // What is active in the scene under a name or path, the topmost first.
  std::vector<Ref<SceneObject>> All(const std::string& name) const;
  bool Has(const std::string& name) const { return !All(name).empty(); }
  // What can be touched or seen of it, in pixels.
  Box ScreenArea(const Target& target) const;
  Vec2 ScreenPoint(const Target& target) const { return ScreenArea(target).center(); }
  // The same point in the world. A touch there is not checked for what lies over it.
  Vec2 MiddleOf(const Target& target) const;

  // What went wrong: a thing is missing, its name stands for several, or it can't be reached.
  std::function<void(const std::string&)> OnTrouble;

 protected:
  Ref<SceneObject> Find(const Target& target) const;
  void Trouble(const std::string& what) const;
  void PressAt(Vec2 screen);
  void Slide(Vec2 screen, float seconds);

  // For a player that does more than it is told.
  virtual void BeforePress(SceneObject&) {}
  virtual void AfterFrame() {}

 private:
  void Frame();
  void RubOver(const Box& screen, float seconds);

  float _untilPicture = 0, _sincePicture = 0;  // seconds
  Vec2 _finger{0};
  Vec2 _hanging{0};  // from the finger to what it has brought, in pixels
};

}  // namespace engine
