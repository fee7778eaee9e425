#pragma once

namespace JXT {

// Delayed calls for code that is no component. One that is not undestroyable is dropped when the
// scene is left; each is dropped when its callback's owner is gone. Stop one by its handle.
class DelayedCallHandler {
 public:
  static RoutineHandle DelayedCall(Action<> callback, float t, bool undestroyable = true);  // real
  static RoutineHandle DelayedCallScaled(Action<> callback, float t, bool undestroyable = true);

  // A time below this frame's duration makes it a NextFrameCall, and gives an empty handle.
  static RoutineHandle Invoke(Action<> callback, float time, bool realtime = false,
                              bool undestroyable = false);
  static RoutineHandle InvokeRepeating(Action<> callback, float repeat_rate, bool realtime = false,
                                       bool undestroyable = false);
};

}  // namespace JXT
