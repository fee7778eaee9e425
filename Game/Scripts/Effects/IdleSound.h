#pragma once

#include "Game/Scripts/Doable/DoableNode.h"
#include "core/Runtime/Services/PauseManager.h"

namespace Tavimor {

// A microbe's chatter: its sound comes again and again, up to 5 seconds of real time apart. However
// many there are, only one is heard in a second, and none while the game is paused.
class IdleSound {
 public:
  // `owner` is the component that holds this.
  void Start(Component& owner, Ref<Doable::DoableNode> sound) {
    Stop();
    _chatter = owner.StartRoutine(Chatter(std::move(sound)));
  }
  void Stop() { _chatter.Stop(); }

 private:
  static Routine Chatter(Ref<Doable::DoableNode> sound) {
    for (;;) {
      co_yield RealSeconds(Random::Range(0.0f, 5.0f));
      if (!sound || Time::RealNow() < s_nextSound || JXT::PauseManager::IsPaused()) continue;
      s_nextSound = Time::RealNow() + 1;
      sound->Do();
    }
  }

  static inline double s_nextSound = 0;
  RoutineHandle _chatter;
};

}  // namespace Tavimor
