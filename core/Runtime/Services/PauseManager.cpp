#include "core/Runtime/Services/PauseManager.h"

#include "core/Runtime/Services/AdsInterop.h"
#include "core/Runtime/Services/AwakeStatic.h"
#include "core/Runtime/Services/CoroutineHandler.h"
#include "core/Runtime/Services/JXTDebug.h"

namespace JXT {

const Program::RunOnLoad PauseManager::kStart(Program::Moment::AfterFirstScene, 0, "PauseManager",
                                              &PauseManager::StaticAwake);

void PauseManager::StaticAwake() {
  AwakeStatic::Done();
  Program::Paused() += &PauseManager::OnApplicationPause;
}

void PauseManager::OnApplicationPause(bool pause) {
  // An advert sends the program to the background and back without the game's doing.
  if (!allowAppPause || AdsInterop::isFullscreenAdVisible()) return;
  JXTDebugExtensions::Log(JXTDebug::SceneLoader, "App pause changed to ", pause);
  Apply(pause);
}

void PauseManager::SetPause(bool pause) {
  if (std::exchange(allowAppPause, !pause) == pause) {
    JXTDebugExtensions::Log(JXTDebug::SceneLoader, "App pause ", pause ? "locked" : "unlocked");
  }
  Apply(pause);
}

void PauseManager::Apply(bool pause) {
  if (std::exchange(pauseState, pause) == pause) return;
  Time::SetScale(pause ? 0 : 1);
  Listener::SetPaused(pause);
  if (pause) CoroutineHandler::Start(UpdateTimeScale(), false);
  OnPause.Invoke(pause);
}

// Physics steps only come when something has set the time going in spite of the pause.
Routine PauseManager::UpdateTimeScale() {
  while (pauseState) {
    Time::SetScale(0);
    co_yield AfterPhysicsStep();
  }
}

}  // namespace JXT
