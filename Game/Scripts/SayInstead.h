#pragma once

#include "audio/AudioController.h"

namespace Tavimor {

// Says what to do now, in place of any line that is still being said: its step is over.
inline PlayingSound SayInstead(const std::string& line) {
  const auto voices = AudioController::GetGroup(JXT::StreamGroup::VOICE);
  if (!voices->IsSoundPlaying(line)) voices->StopSounds(0.1f);
  return AudioController::PlayVoice(line);
}

}  // namespace Tavimor
