#include "engine/drawing/Strokes.h"

#include <SDL.h>

namespace engine {
namespace {

// Areas that overlap become one.
void AddArea(std::vector<Box>& areas, Box area) {
  const auto next = [&] {
    return std::ranges::find_if(areas, [&](const Box& each) { return each.Overlaps(area); });
  };
  for (auto at = next(); at != areas.end(); at = next()) {
    area = area.Joined(*at);
    areas.erase(at);
  }
  areas.push_back(area);
}

using Row = std::span<const Stroke>;

// How many must be left out of either row until both go on alike; as few as possible.
std::pair<size_t, size_t> LeftOut(Row one, Row other) {
  for (size_t both = 0; both < one.size() + other.size(); ++both) {
    for (size_t ofOne = 0; ofOne <= both; ++ofOne) {
      const size_t ofOther = both - ofOne;
      if (ofOne >= one.size() || ofOther >= other.size()) continue;
      if (one[ofOne] == other[ofOther]) return {ofOne, ofOther};
    }
  }
  return {one.size(), other.size()};
}

}  // namespace

uint32_t ToneOf(Colour colour) {
  const auto byte = [](float share) {
    return static_cast<uint32_t>(std::lround(std::clamp(share, 0.0f, 1.0f) * 255));
  };
  return byte(colour.a) << 24 | byte(colour.r) << 16 | byte(colour.g) << 8 | byte(colour.b);
}

bool Stroke::operator==(const Stroke& other) const {
  const auto same = [](const Box& a, const Box& b) { return a.min == b.min && a.max == b.max; };
  return texture == other.texture && corners == other.corners && upright == other.upright &&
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

void DrawTriangles(SDL_Renderer* renderer, const Stroke& stroke, bool atOnce) {
  const auto& [texture, corners, upright, part, tone, clip] = stroke;
  const auto byte = [tone = tone](int shift) { return static_cast<Uint8>(tone >> shift & 255); };
  const SDL_Color colour{byte(16), byte(8), byte(0), byte(24)};
  const auto corner = [&](size_t i, float u, float v) {
    return SDL_Vertex{{stroke.corners[i].x, stroke.corners[i].y}, colour, {u, 1 - v}};
  };
  const SDL_Vertex vertices[] = {
      corner(0, part.min.x, part.min.y), corner(1, part.min.x, part.max.y),
      corner(2, part.max.x, part.max.y), corner(3, part.max.x, part.min.y)};
  const int order[] = {0, 1, 2, 0, 2, 3};
  SDL_SetRenderDrawBlendMode(renderer, SDL_BLENDMODE_BLEND);
  SDL_RenderGeometry(renderer, texture, vertices, 4, order, atOnce ? 6 : 3);
  if (!atOnce) SDL_RenderGeometry(renderer, texture, vertices, 4, order + 3, 3);
}

void Strokes::Forget(const SDL_Texture* texture) {
  for (Stroke& stroke : _shown) {
    if (stroke.texture == texture) stroke.part = {Vec2(-1), Vec2(-1)};  // as no next one has it
  }
}

std::vector<Box> Strokes::Show(const Box& screen) {
  std::vector<Box> changes;
  // Counts so many as changed, and steps over the one that is the same in both rows.
  const auto pass = [&](Row& row, size_t changed) {
    for (const Stroke& stroke : row.first(changed)) {
      if (const auto area = stroke.In(screen)) AddArea(changes, *area);
    }
    row = row.subspan(std::min(changed + 1, row.size()));
  };
  for (Row old = _shown, next = _next; !old.empty() || !next.empty();) {
    const auto [ofOld, ofNext] = LeftOut(old, next);
    pass(old, ofOld);
    pass(next, ofNext);
  }
  _shown = std::exchange(_next, {});
  return changes;
}

}  // namespace engine
