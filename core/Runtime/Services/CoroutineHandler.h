#pragma once

namespace JXT {

// Runs routines for code that is no component. A handle stops its routine itself: handle.Stop().
class CoroutineHandler {
 public:
  // It survives scene changes, unless it is bound to the scene that is active now.
  static RoutineHandle Start(Routine routine, bool bindOnScene = false);

  // Calls back when the wait is over; repeating, it waits and calls until it is stopped. Also tells
  // when a routine has ended: Start(handle, {this, &Panel::Close}).
  static RoutineHandle Start(Wait instruction, Action<> callback, bool bindOnScene = true,
                             bool repeating = false);
};

}  // namespace JXT
