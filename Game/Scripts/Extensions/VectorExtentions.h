#pragma once

namespace VectorExtentions {

// A point up and to the left, at depth 0: where a thing is held, so that the finger doesn't hide
// it.
inline Vec3 VectorOffset(Vec3 v, float offset) { return {v.x - offset, v.y + offset, 0}; }

}  // namespace VectorExtentions
