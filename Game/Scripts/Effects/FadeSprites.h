#pragma once

namespace Tavimor {

// Fades their tint, so that each keeps its own colour and opacity for when it comes back.
inline void FadeSprites(const std::vector<Ref<SpriteRenderer>>& sprites, float opacity,
                        float seconds) {
  for (const auto& sprite : sprites) TintTo(*sprite, sprite->tint().WithAlpha(opacity), seconds);
}

}  // namespace Tavimor
