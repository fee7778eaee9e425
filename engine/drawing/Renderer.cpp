#include "engine/drawing/Renderer.h"

namespace engine {

uint32_t ToneOf(Colour colour) {
  const auto byte = [](float share) {
    return static_cast<uint32_t>(std::lround(std::clamp(share, 0.0f, 1.0f) * 255));
  };
  return byte(colour.a) << 24 | byte(colour.r) << 16 | byte(colour.g) << 8 | byte(colour.b);
}

bool Stroke::operator==(const Stroke& other) const {
  const auto same = [](const Box& a, const Box& b) { return a.min == b.min && a.max == b.max; };
  return sheet == other.sheet && corners == other.corners && upright == other.upright &&
         tone == other.tone && same(part, other.part) &&
         clip.has_value() == other.clip.has_value() && (!clip || same(*clip, *other.clip));
}

std::optional<Box> Stroke::In(const Box& area) const {
  const Box around = Box::Around(corners);
  Box in = area.Common({around.min - 1.0f, around.max + 1.0f});  // a turned edge may lie beside
  if (clip) in = in.Common(*clip);
  if (in.min.x >= in.max.x || in.min.y >= in.max.y) return std::nullopt;
  return in;
}

bool Stroke::Covers(const Box& area) const {
  if (tone >> 24 != 255) return false;
  if (clip && !(clip->Contains(area.min) && clip->Contains(area.max))) return false;
  // Where the area's corners lie between its own.
  const Vec2 right = corners[3] - corners[0], up = corners[1] - corners[0];
  const float size = right.x * up.y - right.y * up.x;
  if (size == 0) return false;
  const auto place = [&](Vec2 point) {
    const Vec2 way = point - corners[0];
    return Vec2(way.x * up.y - way.y * up.x, right.x * way.y - right.y * way.x) / size;
  };
  const float edge = upright ? 0 : 1;
  const Vec2 min = area.min - edge, max = area.max + edge;
  const Box within =
      Box::Around(std::array{place(min), place({min.x, max.y}), place(max), place({max.x, min.y})});
  const Box all{Vec2(0), Vec2(1)};
  if (!all.Contains(within.min) || !all.Contains(within.max)) return false;
  return !sheet ||
         sheet->Covers({part.min + within.min * part.size(), part.min + within.max * part.size()});
}

}  // namespace engine
