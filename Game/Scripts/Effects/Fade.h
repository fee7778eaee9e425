#pragma once

namespace Tavimor {

// Switches a thing on or off at once, but its pictures come and go softly.
void FadeIn(SceneObject& thing, float seconds = 0.3f);
void FadeOut(SceneObject& thing, float seconds = 0.3f);
inline void Fade(SceneObject& thing, bool shown) { shown ? FadeIn(thing) : FadeOut(thing); }

}  // namespace Tavimor
