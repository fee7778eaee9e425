#pragma once

#include "audio/AudioController.h"

namespace Tavimor {

// Says one line, and when that is over another, unless the speaker is gone by then.
inline void SayBoth(const Object& speaker, const std::string& first, const std::string& second) {
  const auto goOn = [second] { AudioController::PlayVoice(second); };
  AudioController::PlayVoice(first).OnComplete({&speaker, goOn});
}

}  // namespace Tavimor
