#pragma once

namespace JXT {

// Runs routines for code that is no component. A handle stops its routine itself: handle.Stop().
class CoroutineHandler {
 public:
  // It survives scene changes, unless it is bound to the scene that is active now.
  static RoutineHandle Start(Routine routine, bool bindOnScene = false);

  // Calls back when the wait is over. Also tells when a routine has ended:
  // Start(handle, {this, &Panel::Close}).
  static RoutineHandle Start(Wait instruction, Action<> callback, bool bindOnScene = true);
  // Repeating, it waits and calls until it is stopped. Only a time can be waited for again: a
  // routine that has ended stays so.
  using Delay = std::variant<Wait::Game, Wait::Real>;
  static RoutineHandle Start(Delay delay, Action<> callback, bool bindOnScene, bool repeating);

  static void StopAllOnScene();  // those that were bound to a scene here
};

}  // namespace JXT
