#pragma once

#include "Game/Scripts/Doable/DoableNode.h"

namespace Tavimor {

// A microbe's chatter: its sound comes again and again, up to 5 seconds of real time apart. Where
// many chatter, one at a time is heard.
class IdleSound {
 public:
  // `owner` is the component that holds this.
  void Start(Component& owner, Ref<Doable::DoableNode> sound) {
    Stop();
    _chatter = owner.StartRoutine(Chatter(std::move(sound)));
  }
  void Stop() { _chatter.Stop(); }

 private:
  static constexpr double kSilence = 2;    // seconds between any two
  static inline double s_silentUntil = 0;  // of real time

  static Routine Chatter(Ref<Doable::DoableNode> sound) {
    for (;;) {
      co_yield RealSeconds(Random::Range(0.0f, 5.0f));
      if (Time::RealNow() < s_silentUntil) continue;
      s_silentUntil = Time::RealNow() + kSilence;
      sound->Do();
    }
  }

  RoutineHandle _chatter;
};

}  // namespace Tavimor
