#pragma once

#include "tests/support/RoomPlay.h"

namespace Tavimor {

// The injury that the patient shows; empty if there is none.
inline std::string InjuryOf(const Play& play, const std::string& patient) {
  for (const char* injury : {"/SplinterInjury", "/GrazeInjury", "/BruiseInjury"}) {
    if (play.Has(patient + injury)) return patient + injury;
  }
  return "";
}

// Waits for the close view, and brings the glass to the injury.
inline void PlayThroughTraumatologist(Play& play, const std::string& patient) {
  play.Wait(2);
  play.Carry("Lens", InjuryOf(play, patient));
}

}  // namespace Tavimor
