#pragma once

#include "engine/scene/World.h"

namespace engine {

// Lets the game run on.
inline void Frames(int count = 1, float seconds = 0.02f) {
  for (int i = 0; i < count; ++i) World::Get().Frame(seconds);
}

}  // namespace engine
