#include "engine/drawing/Renderer.h"

namespace engine {

uint32_t ToneOf(Colour colour) {
  const auto byte = [](float share) {
    return static_cast<uint32_t>(std::lround(std::clamp(share, 0.0f, 1.0f) * 255));
  };
  return byte(colour.a) << 24 | byte(colour.r) << 16 | byte(colour.g) << 8 | byte(colour.b);
}

std::optional<Box> Between(const Corners& corners, const Box& area) {
  const Vec2 right = corners[3] - corners[0], up = corners[1] - corners[0];
  const float size = right.x * up.y - right.y * up.x;
  if (size == 0) return std::nullopt;
  const auto place = [&](float x, float y) {
    const Vec2 way = Vec2(x, y) - corners[0];
    return Vec2(way.x * up.y - way.y * up.x, right.x * way.y - right.y * way.x) / size;
  };
  return Box::Around(std::array{place(area.min.x, area.min.y), place(area.min.x, area.max.y),
                                place(area.max.x, area.max.y), place(area.max.x, area.min.y)});
}

Box Stroke::around() const {
  const Box box = Box::Around(corners);
  return {glm::floor(box.min), glm::ceil(box.max)};
}

std::optional<Box> Stroke::In(const Box& area) const {
  Box in = area.Common(around());
  if (clip) in = in.Common(*clip);
  if (!in.HasRoom()) return std::nullopt;
  return in;
}

bool Stroke::Covers(const Box& area) const {
  if (tone >> 24 != 255) return false;
  if (clip && !clip->Contains(area)) return false;
  const float edge = upright ? 0 : 1;
  const auto within = Between(corners, {area.min - edge, area.max + edge});
  const Box all{Vec2(0), Vec2(1)};
  if (!within || !all.Contains(*within)) return false;
  return !sheet || sheet->Covers({part.min + within->min * part.size(),
                                  part.min + within->max * part.size()});
}

}  // namespace engine
