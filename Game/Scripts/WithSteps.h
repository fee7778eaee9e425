#pragma once

#include "audio/AudioController.h"

namespace Tavimor {

// Somebody goes this way, and is heard until it is there.
inline Routine WithSteps(Tween way) {
  AudioController::PlaySound("Steps").Loop(true);
  co_yield way;
  AudioController::StopSound("Steps");
}

}  // namespace Tavimor
