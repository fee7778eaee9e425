#pragma once

#include "Game/Scripts/DraggDropSystem/EarlyGrab.h"
#include "Game/Scripts/Effects/Wiggle.h"
#include "Game/Scripts/SceneLock.h"

namespace Tavimor::HospitalHall {

// A thing of the hall that answers a finger at times, and never under the hall's lock.
class InteractiveObject : public Component {
  SCENE(InteractiveObject, Component, isInteractive, SetInteractive, SetInteractiveTrue,
        SetInteractiveFalse)

 public:
  // Under the lock these do nothing.
  void SetInteractive(bool flag);
  void SetInteractiveTrue() { SetInteractive(true); }
  void SetInteractiveFalse() { SetInteractive(false); }

  bool isInteractive = true;

 protected:
  void OnEnabled() override;

 private:
  void SetInteractiveTruePrivate() { isInteractive = true; }
  void SetInteractiveFalsePrivate() { isInteractive = false; }
};

class HallButton : public ShrinksWhenHeld<InteractiveObject> {
 protected:
  bool CanBePressed() const override { return isInteractive; }
};

// One that the child carries about. Let go, it falls and bounces.
class DragingObject : public InteractiveObject, public DragDropSystem::ITouchableAtTimes {
  SCENE(DragingObject, InteractiveObject, OnTheFloor)

 public:
  bool isPointerDown() const { return _isPointerDown; }
  bool isDrag() const { return _isDrag; }
  // A finger waits only for the end of a fall: whoever comes, goes or sits down by itself would fly
  // back to where the finger is by then.
  bool isItsTurn() const override { return !_moveTween; }
  // While it is held at an edge of the screen: seconds for which the hall waits whether the child
  // lets it go, as something here would take it.
  virtual float waitsHere() const { return 0; }

  // To that height, in the world or in its parent; it can't be touched meanwhile.
  virtual void MoveToFloor(float y, Action<> onStartMove, Action<> onEndMove);
  void LocalMoveToFloor(float y, Action<> onStartMove, Action<> onEndMove);

  Event<> OnTheFloor;          // a fall has ended
  Event<> OnTouchSceneBorder;  // it was carried to the hall's end, and must leave the finger

 protected:
  // After a fall, until the hall is scrolled: from then on, scrolling back finds it again.
  void StayWithinReach();

  static constexpr float kUntilLetGo = 2;
  bool _isPointerDown = false, _isDrag = false;
  Tween _moveTween;  // the fall

 private:
  void Fall(Tween (*move)(Transform&, float, float), float y, Action<> onStartMove,
            Action<> onEndMove);
  Routine KeepUntilScrolled();

  RoutineHandle _keeping;
};

}  // namespace Tavimor::HospitalHall
