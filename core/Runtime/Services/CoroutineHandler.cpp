#include "core/Runtime/Services/CoroutineHandler.h"

#include "core/Runtime/Services/CatchedException.h"

namespace JXT {
namespace {

Routine WaitAndCall(Wait instruction, Action<> callback, bool repeating) {
  do {
    co_yield instruction;
    try {
      callback();
    } catch (...) {
      CatchedException::Log("CoroutineHandler");
    }
  } while (repeating && callback);
}

}  // namespace

RoutineHandle CoroutineHandler::Start(Routine routine, bool bindOnScene) {
  return bindOnScene ? StartSceneRoutine(std::move(routine))
                     : StartProgramRoutine(std::move(routine));
}

RoutineHandle CoroutineHandler::Start(Wait instruction, Action<> callback, bool bindOnScene,
                                      bool repeating) {
  return Start(WaitAndCall(std::move(instruction), std::move(callback), repeating), bindOnScene);
}

}  // namespace JXT
