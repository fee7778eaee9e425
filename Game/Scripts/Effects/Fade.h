#pragma once

namespace Tavimor {

// Fades their tint, so that each keeps its own colour and opacity for when it comes back.
void FadeSprites(const std::vector<Ref<SpriteRenderer>>& sprites, float opacity, float seconds);
// Lets the pictures of a thing that has just been switched on come softly.
void Reveal(const SceneObject& shown, float seconds = 0.3f);
// Switches a thing on or off at once, but its sprites come, and all its pictures go, softly.
void FadeIn(SceneObject& thing, float seconds = 0.3f);
void FadeOut(SceneObject& thing, float seconds = 0.3f);
inline void Fade(SceneObject& thing, bool shown) { shown ? FadeIn(thing) : FadeOut(thing); }
// Lets the pictures of a thing go softly that is being switched off; the answer is what goes.
Transform& FadeImage(const SceneObject& gone, float seconds = 0.3f);

}  // namespace Tavimor
