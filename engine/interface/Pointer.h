#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace engine {

// What a receiver is told of a finger.
struct PointerEvent {
  int finger = 0;
  Vec2 position{0};  // pixels from the screen's lower left
  Vec2 movement{0};  // since the last event
  Vec2 pressPosition{0};
  double pressedAt = 0;        // in real time
  Ref<SceneObject> under;      // what is under it now
  Ref<SceneObject> pressedBy;  // what took the press; cleared by a receiver, nothing more is sent
  Ref<SceneObject> draggedBy;  // what took the drag; likewise
  bool dragging = false;       // a drag had begun
  bool taken = false;          // something hears its press or click, whatever became of it since
  bool pressedAgain = false;   // by the same touch, as the thing's turn has come meanwhile

  Vec3 world() const;  // the point in the main camera's world, at z 0
};

// The events that a component wants, it implements.
struct IPointerDown {
  virtual ~IPointerDown() = default;
  virtual void OnPointerDown(PointerEvent& event) = 0;
};
struct IPointerUp {
  virtual ~IPointerUp() = default;
  virtual void OnPointerUp(PointerEvent& event) = 0;
};
// Pressed and let go on the same object, or right beside it by a finger that hasn't moved. Where
// something hears drags from there, the finger must never have strayed further than a tenth of the
// screen's height.
struct IPointerClick {
  virtual ~IPointerClick() = default;
  virtual void OnPointerClick(PointerEvent& event) = 0;
};
struct IBeginDrag {
  virtual ~IBeginDrag() = default;
  virtual void OnBeginDrag(PointerEvent& event) = 0;
};
struct IDrag {
  virtual ~IDrag() = default;
  virtual void OnDrag(PointerEvent& event) = 0;
};
struct IEndDrag {
  virtual ~IEndDrag() = default;
  virtual void OnEndDrag(PointerEvent& event) = 0;
};

// Stands beside IPointerClick on a thing that moves by itself once it is tapped. Small children
// carry what they want to move: a press on it that is let go anywhere is a click too, unless a box
// covers it by then. Not for mere buttons, nor for what costs something or leads away.
struct IClickWhenCarried {
  virtual ~IClickWhenCarried() = default;
};

// Stands beside IPointerUp or IDrag on what does nothing else while it is held, and on what only
// moves the view: a finger that rests there gives way to the next one.
struct IGivesWay {
  virtual ~IGivesWay() = default;
  virtual bool GivesWay() const { return true; }  // or only now
};

enum class FingerPhase { Began, Moved, Resting, Ended };
struct FingerState {
  int finger = 0;    // its number, as in its events
  Vec2 position{0};  // pixels
  FingerPhase phase = FingerPhase::Began;
};
// Counter-clockwise, an eighth of the circle each.
enum class SwipeDirection { Right, UpRight, Up, UpLeft, Left, DownLeft, Down, DownRight };

enum class Key {
  None,
  Escape,
  Space,
  Enter,
  Backspace,
  Left,
  Right,
  Up,
  Down,
  Num0,
  Num1,
  Num2,
  Num3,
  Num4,
  Num5,
  Num6,
  Num7,
  Num8,
  Num9,
  A,
  B,
  C,
  D,
  E,
  F,
  G,
  H,
  I,
  J,
  K,
  L,
  M,
  N,
  O,
  P,
  Q,
  R,
  S,
  T,
  U,
  V,
  W,
  X,
  Y,
  Z,
};

namespace Fingers {
int Count();
Vec2 Position();  // the first one's, in pixels; where it last was if there is none
FingerPhase Phase();
bool IsMouse();                          // the last press was the mouse's
bool OverInterface();                    // whether the first one is over an interface element
Ref<SceneObject> ObjectAt(Vec2 screen);  // what a press there would reach
int DragDistance();                      // pixels after which a drag begins
float TapRadius();                       // pixels within which a finger taps

// In the order of their presses; one that has been lifted is there until the end of that frame.
std::vector<FingerState> All();
std::optional<FingerState> Numbered(int finger);

// Gestures anywhere but on the interface, told when the finger is lifted, whoever has taken its
// events. A tap never strays further than a twentieth of the screen's height; a swipe ends beyond
// that.
Event<const PointerEvent&>& Tapped();
Event<SwipeDirection>& Swiped();

// While this is off, one finger counts at a time: the first one, for as long as it holds something.
// One that has pressed on nothing gives way to the next, and so does one that has rested for a
// second on a mere button or on the view. It is lifted then, but that is no click, tap or swipe,
// and nothing counts of what it does later. There is a frame without any finger before the next one
// is seen.
void SetSeveral(bool several);

// The glass, unlike a mouse, loses a small finger for a moment now and then. For so many seconds it
// still holds what it has carried, and if it is back by then, near and not on another thing, it has
// never been away.
void ForgiveGaps(float seconds);

// Small children press everything twice. Who brings other things under the finger says so: within a
// second, a press there is meant for what the first one was. It is no click, but it can hold, drag
// and carry.
void ExpectSecondPress();
bool IsSecondPress();  // the first finger's is one: for who doesn't wait for a click

// Whether a finger is down that does anything. A thumb that rests where it would give way doesn't.
bool AtPlay();

// The first finger takes this as if it pressed on it now, unless something else has its touch.
void Take(SceneObject& thing);

// What the window, or a test's player, reports. It counts at the next frame's start.
void Press(int finger, Vec2 screen, bool isMouse = false);
void MoveTo(int finger, Vec2 screen);
void Lift(int finger);
// While held: called whenever any finger is lifted, with its number.
Event<int>& Lifted();
}  // namespace Fingers

namespace Keys {
bool WentDown(Key key);       // in this frame
void Press(Key key);          // as above: for the window and for tests
Event<std::string>& Typed();  // text from the keyboard
}  // namespace Keys

}  // namespace engine
