#pragma once

#include "engine/drawing/Effects.h"

namespace Tavimor {

// Brings an effect, such as the room's stars, to a place of the world and plays it there.
inline void PlayAt(Particles& effect, Vec3 place) {
  effect.transform().SetPosition(place);
  effect.Play();
}

}  // namespace Tavimor
