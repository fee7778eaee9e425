#pragma once

#include <glm/geometric.hpp>

namespace Dravellis::GeometryUtils {

// How far along the segment a point is: 0 at its start, 1 at its end, and not clamped. 0 for a
// segment without length.
inline float GetPassedDistanceOnLine(Vec3 p, Vec3 lineStart, Vec3 lineEnd) {
  const Vec3 line = lineEnd - lineStart;
  const float squared = glm::dot(line, line);
  return squared > 0 ? glm::dot(p - lineStart, line) / squared : 0;
}

inline Vec3 ClosestPointOnLine(Vec3 p, Vec3 lineStart, Vec3 lineEnd) {
  return Lerp(lineStart, lineEnd, GetPassedDistanceOnLine(p, lineStart, lineEnd));
}

}  // namespace Dravellis::GeometryUtils
