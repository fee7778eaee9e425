#pragma once

namespace Tavimor {

// The topmost picture at a point of the screen. What is less than half opaque is looked through, as
// a veil or a shadow, and so is the hand that shows what to do. What a press there would reach may
// be something else: Fingers::ObjectAt.
Ref<SceneObject> SeenAt(Vec2 screen);

}  // namespace Tavimor
