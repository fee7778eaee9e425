#include "core/Runtime/Services/CoroutineHandler.h"

#include "core/Runtime/Services/CatchedException.h"

namespace JXT {
namespace {

std::vector<RoutineHandle> coroutinesOnScene;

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
  if (!bindOnScene) return StartProgramRoutine(std::move(routine));
  const RoutineHandle handle = StartSceneRoutine(std::move(routine));
  std::erase_if(coroutinesOnScene, [](const RoutineHandle& each) { return !each; });
  return coroutinesOnScene.emplace_back(handle);
}

RoutineHandle CoroutineHandler::Start(Wait instruction, Action<> callback, bool bindOnScene) {
  return Start(WaitAndCall(std::move(instruction), std::move(callback), false), bindOnScene);
}

RoutineHandle CoroutineHandler::Start(Delay delay, Action<> callback, bool bindOnScene,
                                      bool repeating) {
  const Wait wait = std::visit([](auto time) { return Wait(time); }, delay);
  return Start(WaitAndCall(wait, std::move(callback), repeating), bindOnScene);
}

void CoroutineHandler::StopAllOnScene() {
  for (RoutineHandle& each : std::exchange(coroutinesOnScene, {})) each.Stop();
}

}  // namespace JXT
