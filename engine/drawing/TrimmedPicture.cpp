#include "engine/drawing/TrimmedPicture.h"

namespace engine {
namespace {

// An area in pixels from the upper left, as a share of the whole from its lower left.
Box Upright(const Box& pixels, Vec2 whole) {
  return {Vec2(pixels.min.x, whole.y - pixels.max.y) / whole,
          Vec2(pixels.max.x, whole.y - pixels.min.y) / whole};
}

// Where something is seen of a picture, found in a small one; all of it if it is small itself.
Box Roughly(const Picture& picture, float scale) {
  constexpr float kSmaller = 8;  // times
  if (const auto known = picture.FilledAt(scale)) return Upright(*known, picture.PixelsAt(scale));
  const Box all{Vec2(0), Vec2(1)};
  if (!IsVast(picture, scale)) return all;
  const Pixels small = picture.Render(scale / kSmaller);
  const Box filled = Filled(small);
  return filled.HasRoom() ? Upright(filled, {small.width, small.height}) : all;
}

TrimmedPicture DrawnAt(const Picture& picture, float scale, const Box& part) {
  const Vec2 whole = picture.PixelsAt(scale);
  const Box pixels{glm::floor(Vec2(part.min.x, 1 - part.max.y) * whole),
                   glm::ceil(Vec2(part.max.x, 1 - part.min.y) * whole)};
  return {BlueFirst(picture.RenderPart(pixels, scale)), Upright(pixels, whole)};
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
  const auto isWorthIt = [](Vec2 share) { return share.x > 0 && share.x * share.y <= kWorthwhile; };
  const Box rough = Roughly(picture, scale).Common(part);
  if (!rough.HasRoom()) return {Pixels(1, 1), part};
  TrimmedPicture drawn = isWorthIt(rough.size()) ? DrawnAt(picture, scale, rough)
                                                 : TrimmedPicture{BlueFirst(picture.Render(scale))};
  if (drawn.pixels.width == 0) return drawn;
  const Box filled = Filled(drawn.pixels);
  const Vec2 corner = glm::round(Vec2(drawn.area.min.x, 1 - drawn.area.max.y) * whole);
  if (!isWorthIt(filled.size() / whole)) return drawn;
  drawn.pixels = Cut(drawn.pixels, filled);
  drawn.area = Upright({filled.min + corner, filled.max + corner}, whole);
  return drawn;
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
