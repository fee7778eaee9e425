#include "core/Runtime/Services/DelayedCallHandler.h"

#include "core/Runtime/Services/CoroutineHandler.h"
#include "core/Runtime/Services/NextFrameCall.h"

namespace JXT {
namespace {

CoroutineHandler::Delay For(float seconds, bool realtime) {
  if (realtime) return RealSeconds(seconds);
  return Seconds(seconds);
}

void CheckCallback(const Action<>& callback) {
  if (!callback.body()) throw std::invalid_argument("callback is missing");
}

}  // namespace

RoutineHandle DelayedCallHandler::DelayedCall(Action<> callback, float t, bool undestroyable) {
  return CoroutineHandler::Start(RealSeconds(t), std::move(callback), !undestroyable);
}

RoutineHandle DelayedCallHandler::DelayedCallScaled(Action<> callback, float t,
                                                    bool undestroyable) {
  return CoroutineHandler::Start(Seconds(t), std::move(callback), !undestroyable);
}

RoutineHandle DelayedCallHandler::Invoke(Action<> callback, float time, bool realtime,
                                         bool undestroyable) {
  CheckCallback(callback);
  if (time < Time::Delta()) {
    NextFrameCall::Add(std::move(callback));
    return {};
  }
  return CoroutineHandler::Start(For(time, realtime), std::move(callback), !undestroyable, false);
}

RoutineHandle DelayedCallHandler::InvokeRepeating(Action<> callback, float repeat_rate,
                                                  bool realtime, bool undestroyable) {
  CheckCallback(callback);
  if (repeat_rate <= 0) throw std::invalid_argument("repeat_rate cannot be zero");
  return CoroutineHandler::Start(For(repeat_rate, realtime), std::move(callback), !undestroyable,
                                 true);
}

}  // namespace JXT
