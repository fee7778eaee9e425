#pragma once

namespace Tavimor {

// What is still to be seen of a thing that is switched off at once: its pictures, which no finger
// touches. The caller moves them away; after so many seconds they are gone.
Transform& Afterimage(const SceneObject& thing, float seconds);

}  // namespace Tavimor
