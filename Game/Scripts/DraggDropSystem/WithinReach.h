#pragma once

#include "engine/physics/Physics.h"

namespace DragDropSystem {

// Whether a press on it is heard, by itself or by something that it is a part of.
bool TakesPress(const SceneObject& object);

// Moves a thing with the finger that holds it, and keeps one that the child has let go where a
// finger can get at it again: it slides in from beyond the edge of the view, also when the camera
// moves later, and out from under whatever would take its press. That lasts while the thing lies as
// it was left and takes presses; once anything else has moved it, home or into a slot or away, it
// is left alone.
//
// No scene names it: whatever follows a finger calls Follow, or moves in its own way and calls
// Keep.
class WithinReach : public Component {
  SCENE(WithinReach, Component)

 public:
  enum class Slides { Anywhere, Sideways };

  // It moves with the finger from where it was taken, and glides to its place beside it.
  static void Follow(Transform& thing, const PointerEvent& finger, Vec3 place,
                     Slides slides = Slides::Anywhere);
  // From where it is now; none for what is being removed.
  static Ref<WithinReach> Keep(Transform& thing, Slides slides = Slides::Anywhere);
  static void KeepWhole(Transform& thing);  // likewise, and neither of its ends lies under a button
  static void Release(Transform& thing);    // it has arrived where it belongs

 private:
  void OnLateFrame() override;
  void Glide();
  Vec2 WayIntoView(const Collider& grip) const;
  Vec2 WayFromUnderCover(const Collider& grip);
  bool IsCovered(const Collider& grip) const;
  bool TouchesButton(const Collider& grip) const;
  void PutAt(Vec2 place);

  Slides _slides = Slides::Anywhere;
  bool _whole = false;
  Vec2 _place{0};         // where the finger, or this, has put it last
  Vec2 _wayToFinger{0};   // that it still has to glide
  float _glidesFor = 0;   // seconds, still
  float _leftFor = 0;     // seconds
  float _coveredFor = 0;  // likewise
};

}  // namespace DragDropSystem
