#pragma once

#include "Game/Scripts/PatientVoice.h"

namespace Tavimor {

// Who has done well in a room hears so before it is left. Whoever brings its end asks for the word;
// it comes once the jingle that began just then has rung out, and nobody laughs or speaks any more.
class LastWord {
 public:
  static constexpr float kJingle = 1.2f;  // seconds until a jingle of joy has rung out

  static void Thank(const PatientVoice& patient);  // says the patient
  // Says Pimsy: that line, or words that are never the same twice running. A child that has touched
  // nothing isn't praised.
  static void Praise(const std::string& line = "");
  static Wait Said();  // over at once if no word is due, or nothing can be heard
  static void GoOn();  // the child waits no longer: only what is being said already is heard

 private:
  static Routine Say(Action<> word);

  static inline RoutineHandle _word;
};

}  // namespace Tavimor
