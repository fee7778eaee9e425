#pragma once

namespace DragDropSystem {

// What keeps its collider and its grip while it can't be carried.
struct ITouchableAtTimes {
  virtual ~ITouchableAtTimes() = default;
  virtual bool isItsTurn() const = 0;
};

// What a finger there would carry, though perhaps not now.
Ref<Transform> ThingToCarryFrom(Vec2 screen);

// Every scene's camera has it. When a child touches a thing before its turn, and the turn comes
// while the finger is still there, the thing is in the hand. One that has shrunk to nothing
// meanwhile is used up, and comes anew: the finger must press again.
class EarlyGrab : public Component {
  SCENE(EarlyGrab, Component)

  void OnFrame() override;

  Ref<Transform> _thing;  // whose turn the finger awaits
};

}  // namespace DragDropSystem
