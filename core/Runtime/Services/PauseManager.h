#pragma once

#include "core/Runtime/Services/SafeEvent.h"

namespace JXT {

// The game's one pause: game time and all sounds stand still. The program's own pause, when it goes
// to the background, pauses the game too, unless the game has paused itself.
class PauseManager {
 public:
  static inline SafeEvent<bool> OnPause;  // the new state

  static bool IsPaused() { return pauseState; }
  static void SetPause(bool pause);
  static void TogglePause() { SetPause(!pauseState); }

 private:
  static void StaticAwake();
  static void OnApplicationPause(bool pause);
  static void Apply(bool pause);
  static Routine UpdateTimeScale();
  static const Program::RunOnLoad kStart;

  static inline bool pauseState = false;
  static inline bool allowAppPause = true;
};

}  // namespace JXT
