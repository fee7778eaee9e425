#pragma once

#include "tests/support/RoomPlay.h"

namespace Tavimor {

// Waits until the strip of answers is down.
inline bool WaitForAnswers(Play& play) {
  return play.WaitFor("the answers",
                      [&] { return play.PlaceOf("Strip") == play.PlaceOf("StripShown"); });
}

// Gives the three right answers; the final panel comes by itself.
inline void PlayThroughOphthalmologist(Play& play) {
  for (int turn = 0; turn < 3 && WaitForAnswers(play); ++turn) {
    play.Tap("Answer3");
    play.Wait(0.1f);
  }
}

}  // namespace Tavimor
