#include "engine/drawing/TrimmedPicture.h"

namespace engine {
namespace {

// An area in pixels from the upper left, as a share of the whole from its lower left.
Box Upright(const Box& pixels, Vec2 whole) {
  return {Vec2(pixels.min.x, whole.y - pixels.max.y) / whole,
          Vec2(pixels.max.x, whole.y - pixels.min.y) / whole};
}

// The pixels in which something is seen, found in a small picture; all if it is small itself.
Box Roughly(const Picture& picture, float scale) {
  constexpr float kSmaller = 8;  // times
  if (const auto known = picture.FilledAt(scale)) return *known;
  const Vec2 whole = picture.PixelsAt(scale);
  if (!IsVast(picture, scale)) return {Vec2(0), whole};
  const Box filled = FilledAsIn(picture.Render(scale / kSmaller), whole);
  return filled.HasRoom() ? filled : Box{Vec2(0), whole};
}

}  // namespace

bool IsVast(const Picture& picture, float scale) {
  constexpr float kVast = 1e6f;
  const Vec2 pixels = picture.PixelsAt(scale);
  return picture.sharpAtAnySize() && !picture.path().empty() && pixels.x * pixels.y > kVast;
}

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

Box FilledAsIn(const Pixels& small, Vec2 whole) {
  const Box filled = Filled(small);
  if (!filled.HasRoom()) return {};
  const Vec2 larger = whole / Vec2(small.width, small.height);
  return Box{glm::floor(filled.min * larger), glm::ceil(filled.max * larger)}.Common(
      {Vec2(0), whole});
}

Pixels Cut(const Pixels& from, Box area) {
  const int left = static_cast<int>(area.min.x), top = static_cast<int>(area.min.y);
  Pixels cut(static_cast<int>(area.size().x), static_cast<int>(area.size().y));
  for (int y = 0; y < cut.height; ++y) {
    std::copy_n(from.At(left, top + y), 4 * cut.width, cut.At(0, y));
  }
  return cut;
}

Pixels BlueFirst(Pixels pixels) {
  for (size_t i = 0; i < pixels.bytes.size(); i += 4)
    std::swap(pixels.bytes[i], pixels.bytes[i + 2]);
  return pixels;
}

TrimmedPicture TrimmedAt(const Picture& picture, float scale, const Box& part) {
  constexpr float kWorthwhile = 0.9f;  // a share of its pixels
  if (!picture.sharpAtAnySize()) return {BlueFirst(picture.Render(scale))};  // it may be painted on
  const Vec2 whole = picture.PixelsAt(scale);
  const auto isWorthIt = [&](const Box& area) {
    const Vec2 share = area.size() / whole;
    return area.HasRoom() && share.x * share.y <= kWorthwhile;
  };
  const Box wanted{glm::floor(Vec2(part.min.x, 1 - part.max.y) * whole),
                   glm::ceil(Vec2(part.max.x, 1 - part.min.y) * whole)};
  Box area = Roughly(picture, scale).Common(wanted);
  if (!area.HasRoom()) return {Pixels(1, 1), part};
  const bool isPart = isWorthIt(area);
  if (!isPart) area = {Vec2(0), whole};
  Pixels pixels = BlueFirst(isPart ? picture.RenderPart(area, scale) : picture.Render(scale));
  const Vec2 drawn(pixels.width, pixels.height);
  if (const Box filled = Filled(pixels); filled.size() != drawn && isWorthIt(filled)) {
    pixels = Cut(pixels, filled);
    area = {area.min + filled.min, area.min + filled.max};
  }
  return {std::move(pixels), Upright(area, whole)};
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
