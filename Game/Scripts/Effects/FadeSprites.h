#pragma once

namespace Tavimor {

// Fades their tint, so that each keeps its own colour and opacity for when it comes back.
inline void FadeSprites(const std::vector<Ref<SpriteRenderer>>& sprites, float opacity,
                        float seconds) {
  for (const auto& sprite : sprites) TintTo(*sprite, sprite->tint().WithAlpha(opacity), seconds);
}

// Lets the pictures of a thing that has just been switched on come softly.
inline void FadeSpritesIn(const SceneObject& shown, float seconds) {
  const auto sprites = shown.GetAllInChildren<SpriteRenderer>(Inactive::Include);
  for (const auto& sprite : sprites) sprite->SetTint(sprite->tint().WithAlpha(0));
  FadeSprites(sprites, 1, seconds);
}

}  // namespace Tavimor
