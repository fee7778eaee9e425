#pragma once

namespace Tavimor {

// Fades their tint, so that each keeps its own colour and opacity for when it comes back.
inline void FadeSprites(const std::vector<Ref<SpriteRenderer>>& sprites, float opacity,
                        float seconds) {
  for (const auto& sprite : sprites) TintTo(*sprite, sprite->tint().WithAlpha(opacity), seconds);
}

// All that is seen of a thing, so that nobody notices how it is switched off then.
inline void FadeOut(const Component& thing, float seconds) {
  FadeSprites(thing.GetAllInChildren<SpriteRenderer>(), 0, seconds);
}
// Switches a thing's object on; it comes softly.
inline void FadeIn(const Component& thing, float seconds = 0.3f) {
  thing.object().SetActive(true);
  const auto sprites = thing.GetAllInChildren<SpriteRenderer>();
  for (const auto& sprite : sprites) sprite->SetTint(sprite->tint().WithAlpha(0));
  FadeSprites(sprites, 1, seconds);
}

}  // namespace Tavimor
