#include "engine/drawing/TrimmedPicture.h"

namespace engine {
namespace {

// The pixels that hold all that isn't empty, from the upper left, and one more around them: edges
// are soft.
Box Filled(const Pixels& pixels) {
  const auto isEmpty = [&](int x, int y) { return pixels.At(x, y)[3] == 0; };
  Vec2 min(pixels.width, pixels.height), max(0);
  for (int y = 0; y < pixels.height; ++y) {
    int left = 0, right = pixels.width;
    while (left < right && isEmpty(left, y)) ++left;
    if (left == right) continue;
    while (isEmpty(right - 1, y)) --right;
    min = glm::min(min, Vec2(left - 1, y - 1));
    max = glm::max(max, Vec2(right + 1, y + 2));
  }
  return Box{min, max}.Common({Vec2(0), Vec2(pixels.width, pixels.height)});
}

// An area in pixels from the upper left, as a share of the whole from its lower left.
Box Upright(const Box& pixels, Vec2 whole) {
  return {Vec2(pixels.min.x, whole.y - pixels.max.y) / whole,
          Vec2(pixels.max.x, whole.y - pixels.min.y) / whole};
}

Pixels Cut(const Pixels& from, Box area) {
  const int left = static_cast<int>(area.min.x), top = static_cast<int>(area.min.y);
  Pixels cut(static_cast<int>(area.size().x), static_cast<int>(area.size().y));
  for (int y = 0; y < cut.height; ++y) {
    std::copy_n(from.At(left, top + y), 4 * cut.width, cut.At(0, y));
  }
  return cut;
}

}  // namespace

Pixels BlueFirst(Pixels pixels) {
  for (size_t i = 0; i < pixels.bytes.size(); i += 4)
    std::swap(pixels.bytes[i], pixels.bytes[i + 2]);
  return pixels;
}

TrimmedPicture TrimmedAt(const Picture& picture, float scale) {
  constexpr float kWorthwhile = 0.9f;  // a share of its pixels
  TrimmedPicture drawn{BlueFirst(picture.Render(scale))};
  if (!picture.sharpAtAnySize()) return drawn;  // it may be painted on
  const Box filled = Filled(drawn.pixels);
  const Vec2 size = filled.size(), whole(drawn.pixels.width, drawn.pixels.height);
  if (size.x <= 0 || size.x * size.y > kWorthwhile * whole.x * whole.y) return drawn;
  drawn.pixels = Cut(drawn.pixels, filled);
  drawn.area = Upright(filled, whole);
  return drawn;
}

TrimmedPicture DrawnAt(const Picture& picture, float scale, const Box& part) {
  const Vec2 whole = picture.PixelsAt(scale);
  const Box pixels{glm::floor(Vec2(part.min.x, 1 - part.max.y) * whole),
                   glm::ceil(Vec2(part.max.x, 1 - part.min.y) * whole)};
  return {BlueFirst(picture.RenderPart(pixels, scale)), Upright(pixels, whole)};
}

std::pair<Corners, Box> PieceIn(Box area, const Corners& corners, Box part) {
  if (area.size() == Vec2(1)) return {corners, part};
  const Vec2 from = glm::clamp((area.min - part.min) / part.size(), 0.0f, 1.0f);
  const Vec2 to = glm::clamp((area.max - part.min) / part.size(), 0.0f, 1.0f);
  const auto corner = [&](float x, float y) {
    return Lerp(Lerp(corners[0], corners[3], x), Lerp(corners[1], corners[2], x), y);
  };
  const auto inArea = [&](Vec2 along) {
    return (part.min + along * part.size() - area.min) / area.size();
  };
  return {{corner(from.x, from.y), corner(from.x, to.y), corner(to.x, to.y), corner(to.x, from.y)},
          {inArea(from), inArea(to)}};
}

}  // namespace engine
