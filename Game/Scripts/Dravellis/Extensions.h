#pragma once

// Calculations with points and pictures that the engine leaves out.

namespace Dravellis {

namespace Vector2Extensions {
// The larger component becomes 1 or -1.
inline Vec2 NormalizeBox(Vec2 v) { return v / std::max(std::abs(v.x), std::abs(v.y)); }
// Across the way from the first point to the second, divided by the sum of that way's components.
inline Vec2 GetNormal(Vec2 first, Vec2 second) {
  const Vec2 way = second - first;
  return Vec2(-way.y, way.x) / (way.x + way.y);
}
}  // namespace Vector2Extensions

namespace Vector3Extensions {
inline Vec3 NormalizeBox(Vec3 v) {
  return v / std::max({std::abs(v.x), std::abs(v.y), std::abs(v.z)});
}
// In the plane, counter-clockwise about the pivot.
inline Vec3 Rotate(Vec3 point, float degrees, Vec3 pivot) {
  return WithZ(Vec2(pivot) + Turned(Vec2(point - pivot), degrees), point.z);
}
}  // namespace Vector3Extensions

namespace SpriteExtensions {
// The longer and the shorter side, in world units.
inline float GetMaxBoundsSize(const Picture& picture) {
  return std::max(picture.size().x, picture.size().y) / kPictureUnits;
}
inline float GetMinBoundsSize(const Picture& picture) {
  return std::min(picture.size().x, picture.size().y) / kPictureUnits;
}
// From the picture's middle to its pivot.
inline Vec2 GetPivotOffsetInPixels(const Picture& picture) {
  return (picture.pivot() - 0.5f) * picture.size();
}
inline Vec2 GetPivotOffset(const Picture& picture) {
  return GetPivotOffsetInPixels(picture) / kPictureUnits;
}
}  // namespace SpriteExtensions

}  // namespace Dravellis
