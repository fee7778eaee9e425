#pragma once

#include "engine/base/Time.h"
#include "engine/interface/Pointer.h"

namespace JXT {

// Small children press everything twice. The second press is meant for what the first one was, and
// not for what that has brought under the finger.
class SecondPress {
 public:
  void Expect() {  // as the first one does its work
    if (Fingers::Count() == 0) return;
    _place = Fingers::Position();
    _until = Time::RealNow() + kSeconds;
  }
  bool Is(Vec2 press, double pressedAt = Time::RealNow()) const {
    return pressedAt < _until && Distance(press, _place) < 2 * Fingers::TapRadius();
  }

 private:
  static constexpr float kSeconds = 1;

  Vec2 _place{0};
  double _until = 0;  // in real time
};

}  // namespace JXT
