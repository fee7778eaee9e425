#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>
#include <span>
#include <string_view>

namespace engine {

using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Mat4 = glm::mat4;

constexpr float kPi = 3.14159265f;

inline Vec3 WithZ(Vec2 v, float z = 0) { return {v.x, v.y, z}; }
inline float Length(Vec2 v) { return std::sqrt(v.x * v.x + v.y * v.y); }
inline float Length(Vec3 v) { return std::sqrt(v.x * v.x + v.y * v.y + v.z * v.z); }
inline float Distance(Vec2 a, Vec2 b) { return Length(a - b); }
inline float Distance(Vec3 a, Vec3 b) { return Length(a - b); }
Vec2 Turned(Vec2 v, float degrees);  // counter-clockwise

// `share` is clamped to 0..1.
template <class T>
T Lerp(const T& from, const T& to, float share) {
  return from + (to - from) * std::clamp(share, 0.0f, 1.0f);
}

// From 0 to 1 as `share` is, but slowly at both ends.
inline float Smooth(float share) { return share * share * (3 - 2 * share); }

// The value one step nearer to the target, landing on it.
inline float MoveTowards(float value, float target, float step) {
  return std::abs(target - value) <= step ? target : value + (target > value ? step : -step);
}
Vec3 MoveTowards(Vec3 value, Vec3 target, float step);

float Wrapped(float degrees);              // 0 up to, but not, 360
float ShortestTurn(float from, float to);  // degrees, -180 to 180

// Red, green, blue and opacity, each 0 to 1.
struct Colour {
  float r = 1, g = 1, b = 1, a = 1;

  static Colour Hex(std::string_view text);  // "#RRGGBB" or "#RRGGBBAA"; white if unreadable
  static bool Parse(std::string_view text, Colour& into);

  Colour WithAlpha(float alpha) const { return {r, g, b, alpha}; }
  Colour operator+(Colour o) const { return {r + o.r, g + o.g, b + o.b, a + o.a}; }
  Colour operator-(Colour o) const { return {r - o.r, g - o.g, b - o.b, a - o.a}; }
  Colour operator*(float f) const { return {r * f, g * f, b * f, a * f}; }
  Colour operator*(Colour o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
  bool operator==(const Colour&) const = default;
};

// An upright box; for pictures, views and interface rectangles.
struct Box {
  Vec2 min{0}, max{0};

  bool operator==(const Box&) const = default;
  Vec2 size() const { return max - min; }
  Vec2 center() const { return (min + max) * 0.5f; }
  bool Contains(Vec2 p) const {
    return p.x >= min.x && p.x <= max.x && p.y >= min.y && p.y <= max.y;
  }
  bool Contains(const Box& o) const { return Contains(o.min) && Contains(o.max); }
  bool HasRoom() const { return min.x < max.x && min.y < max.y; }
  bool Overlaps(const Box& o) const {
    return min.x <= o.max.x && max.x >= o.min.x && min.y <= o.max.y && max.y >= o.min.y;
  }
  Box Common(const Box& o) const { return {glm::max(min, o.min), glm::min(max, o.max)}; }
  Box Joined(const Box& o) const { return {glm::min(min, o.min), glm::max(max, o.max)}; }
  static Box Around(std::span<const Vec2> points) {
    Box box{points[0], points[0]};
    for (const Vec2 each : points) box = box.Joined({each, each});
    return box;
  }
};

// All chance of the game comes from here, so that a seed repeats a run. Whoever draws has a source
// of its own, so that one more draw changes nothing for the others.
namespace Random {
void Seed(uint64_t seed);
int Range(int from, int to);  // without `to`; `from` if there is nothing between them
float Range(float from, float to);
float Value();        // 0 to 1, both possible
Vec2 InUnitCircle();  // every place in it as likely as any other
}  // namespace Random

}  // namespace engine
