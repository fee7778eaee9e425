#pragma once

namespace Tavimor {

// Game time without a touch, for hints. Count it in every frame in which it matters.
struct IdleTime {
  // True once it exceeds `limit`; then it begins anew.
  bool CountPast(float limit) {
    seconds += Time::Delta();
    if (seconds <= limit) return false;
    seconds = 0;
    return true;
  }
  void Reset() { seconds = 0; }

  float seconds = 0;
};

}  // namespace Tavimor
