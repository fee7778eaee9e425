#include "engine/drawing/Strokes.h"

#include <SDL.h>

namespace engine {
namespace {

Box Common(const Box& a, const Box& b) { return {glm::max(a.min, b.min), glm::min(a.max, b.max)}; }

// Areas that lie apart from one another.
class Areas {
 public:
  void Add(Box area) {
    const auto near = [&](const Box& other) { return other.Overlaps(area); };
    for (auto at = all.begin(); (at = std::find_if(all.begin(), all.end(), near)) != all.end();) {
      area = {glm::min(area.min, at->min), glm::max(area.max, at->max)};
      *at = all.back();
      all.pop_back();
    }
    all.push_back(area);
  }
  std::vector<Box> all;
};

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
  Box around{corners[0], corners[0]};
  for (const Vec2& corner : corners) {
    around = {glm::min(around.min, corner), glm::max(around.max, corner)};
  }
  around = Common({around.min - 1.0f, around.max + 1.0f}, area);  // a turned edge may lie beside
  if (clip) around = Common(around, *clip);
  if (around.min.x >= around.max.x || around.min.y >= around.max.y) return std::nullopt;
  return around;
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
  Areas changed;
  const auto add = [&](const std::vector<Stroke>& strokes, size_t from, size_t count) {
    for (size_t i = from; i < from + count; ++i) {
      if (const auto area = strokes[i].In(screen)) changed.Add(*area);
    }
  };
  // Where they part, as few as possible are left out on either side until they meet again.
  size_t old = 0, next = 0;
  while (old < _shown.size() || next < _next.size()) {
    const size_t oldLeft = _shown.size() - old, nextLeft = _next.size() - next;
    size_t skipped = 0, ofOld = 0;
    const auto meet = [&] {
      for (skipped = 0; skipped < oldLeft + nextLeft; ++skipped) {
        const size_t most = std::min(skipped, oldLeft - 1);
        for (ofOld = skipped - std::min(skipped, nextLeft - 1); ofOld <= most; ++ofOld) {
          if (_shown[old + ofOld] == _next[next + skipped - ofOld]) return true;
        }
      }
      return false;
    };
    if (oldLeft == 0 || nextLeft == 0 || !meet()) {
      add(_shown, old, oldLeft);
      add(_next, next, nextLeft);
      break;
    }
    add(_shown, old, ofOld);
    add(_next, next, skipped - ofOld);
    old += ofOld + 1;
    next += skipped - ofOld + 1;
  }
  _shown = std::exchange(_next, {});
  return changed.all;
}

}  // namespace engine
