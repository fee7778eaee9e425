#include "engine/drawing/PixelRows.h"

#include <SDL.h>
#include <pixman.h>

#include <bit>
#include <cstring>

namespace engine {
namespace {

struct Letting {
  void operator()(pixman_image_t* image) const { pixman_image_unref(image); }
};
using Image = std::unique_ptr<pixman_image_t, Letting>;

Image ImageOf(const PixelRows& rows) {
  return Image(pixman_image_create_bits(PIXMAN_a8r8g8b8, rows.width, rows.height, rows.first,
                                        rows.pitch * 4));
}

Image ImageOf(uint32_t tone) {
  const auto lane = [tone](int shift) {
    return static_cast<uint16_t>((tone >> shift & 255) * 257);
  };
  const pixman_color_t colour{lane(16), lane(8), lane(0), lane(24)};
  return Image(pixman_image_create_solid_fill(&colour));
}

void Mix(pixman_op_t how, const Image& from, const Image& mask, const PixelRows& into,
         const Box& area, Vec2 start = Vec2(0)) {
  if (!area.HasRoom()) return;
  const auto whole = [](float pixel) { return static_cast<int>(pixel); };
  const Vec2 at = area.min, size = area.size();
  pixman_image_composite32(how, from.get(), mask.get(), ImageOf(into).get(), whole(start.x),
                           whole(start.y), 0, 0, whole(at.x), whole(at.y), whole(size.x),
                           whole(size.y));
}

// Upright, but maybe mirrored; what lies beside the corners is as the edge is.
Image Stretched(const PixelRows& from, const Corners& corners) {
  Image image = ImageOf(from);
  const Vec2 upperLeft = corners[1], scale = from.all().max / (corners[3] - upperLeft);
  pixman_transform_t transform;
  pixman_transform_init_scale(&transform, pixman_double_to_fixed(scale.x),
                              pixman_double_to_fixed(scale.y));
  for (const int side : {0, 1}) {
    transform.matrix[side][2] = pixman_double_to_fixed(-upperLeft[side] * scale[side]);
  }
  pixman_image_set_transform(image.get(), &transform);
  pixman_image_set_filter(image.get(), PIXMAN_FILTER_BILINEAR, nullptr, 0);
  pixman_image_set_repeat(image.get(), PIXMAN_REPEAT_PAD);
  return image;
}

bool IsMirrored(const Corners& corners) { return corners[3].x < corners[1].x; }

// Fills `into`, which begins at `start` of an area of that width with what is mirrored between the
// corners. The library by itself would take four times as long.
void Mirror(const PixelRows& from, const PixelRows& into, Corners corners, float width,
            Vec2 start) {
  for (Vec2& corner : corners) corner.x = width - corner.x;
  start.x = width - start.x - into.all().max.x;
  Mix(PIXMAN_OP_SRC, Stretched(from, corners), nullptr, into, into.all(), start);
  for (int y = 0; y < into.height; ++y) std::reverse(into.At(0, y), into.At(into.width, y));
}

// A share of it, in 255ths.
uint32_t Weakened(uint32_t pixel, uint32_t share) {
  constexpr uint64_t kLanes = 0x00FF00FF00FF00FF, kHalf = 0x0080008000800080;
  const uint64_t lanes = (pixel | uint64_t{pixel} << 24) & kLanes;
  const uint64_t sum = lanes * share + kHalf;
  const uint64_t left = (sum + (sum >> 8 & kLanes)) >> 8 & kLanes;
  return static_cast<uint32_t>(left | left >> 24);
}

void LayPixel(uint32_t pixel, uint32_t& into) {
  if (pixel >= 0xFF000000) {
    into = pixel;
  } else if (pixel != 0) {
    into = pixel + Weakened(into, 255 - (pixel >> 24));
  }
}

// Of two pixels, side by side: the processor weighs all of them at once.
using Parts = uint16_t __attribute__((vector_size(16)));

inline Parts PartsOf(uint64_t pixels) {
  using Bytes = uint8_t __attribute__((vector_size(8)));
  return __builtin_convertvector(std::bit_cast<Bytes>(pixels), Parts);
}

// How much each of four neighbours counts at a place between them.
struct Shares {
  Parts above, below;
};
constexpr int kPlaceBits = 4, kPlaces = 1 << kPlaceBits;  // from one pixel to the next
const auto kShares = [] {
  std::array<std::array<Shares, kPlaces>, kPlaces> all;
  for (int y = 0; y < kPlaces; ++y) {
    for (int x = 0; x < kPlaces; ++x) {
      for (int i = 0; i < 8; ++i) {
        const int side = i < 4 ? kPlaces - x : x;
        all[y][x].above[i] = static_cast<uint16_t>(side * (kPlaces - y));
        all[y][x].below[i] = static_cast<uint16_t>(side * y);
      }
    }
  }
  return all;
}();

inline uint32_t Mixed(uint64_t above, uint64_t below, const Shares& shares) {
  using Bytes = uint8_t __attribute__((vector_size(8)));
  const Parts weighed = PartsOf(above) * shares.above + PartsOf(below) * shares.below + 64;
  const Parts sum = weighed + __builtin_shufflevector(weighed, weighed, 4, 5, 6, 7, 0, 1, 2, 3);
  return static_cast<uint32_t>(std::bit_cast<uint64_t>(__builtin_convertvector(sum >> 8, Bytes)));
}

}  // namespace

PixelRows PixelRows::Of(Pixels& pixels) {
  return {reinterpret_cast<uint32_t*>(pixels.bytes.data()), pixels.width, pixels.height,
          pixels.width};
}

std::shared_ptr<SDL_Surface> SurfaceOf(const PixelRows& rows) {
  return {SDL_CreateRGBSurfaceWithFormatFrom(rows.first, rows.width, rows.height, 32,
                                             rows.pitch * 4, SDL_PIXELFORMAT_BGRA32),
          &SDL_FreeSurface};
}

void Premultiply(const PixelRows& rows) {
  constexpr uint32_t kSolid = 0xFF000000;
  for (int y = 0; y < rows.height; ++y) {
    for (uint32_t* at = rows.At(0, y); at < rows.At(rows.width, y); ++at) {
      const uint32_t alpha = *at >> 24;
      if (alpha < 255) *at = alpha == 0 ? 0 : Weakened(*at | kSolid, alpha);
    }
  }
}

uint32_t Premultiplied(uint32_t tone) {
  Premultiply({&tone, 1, 1, 1});
  return tone;
}

void Fill(const PixelRows& into, const Box& area, uint32_t tone) {
  Mix(PIXMAN_OP_OVER, ImageOf(tone), nullptr, into, area);
}

void Lay(const PixelRows& into, const Box& clip, const PixelRows& from, Vec2 upperLeft) {
  const Box area = clip.Common({upperLeft, upperLeft + from.all().max});
  Mix(PIXMAN_OP_OVER, ImageOf(from), nullptr, into, area, area.min - upperLeft);
}

void Stretch(const PixelRows& from, const PixelRows& into, const Corners& corners, uint32_t tone) {
  if (IsMirrored(corners)) {
    Mirror(from, into, corners, into.all().max.x, Vec2(0));
  } else {
    Mix(PIXMAN_OP_SRC, Stretched(from, corners), nullptr, into, into.all());
  }
  if (tone == ~0u) return;
  const Image mask = ImageOf(tone);
  pixman_image_set_component_alpha(mask.get(), true);
  Mix(PIXMAN_OP_SRC, ImageOf(into), mask, into, into.all());
}

void LayStretched(const PixelRows& into, const Box& clip, const PixelRows& from, Corners corners) {
  const Box around = Box::Around(corners);
  const Vec2 upperLeft = glm::floor(around.min), start = clip.min - upperLeft;
  for (Vec2& corner : corners) corner -= upperLeft;
  if (!IsMirrored(corners)) {
    return Mix(PIXMAN_OP_OVER, Stretched(from, corners), nullptr, into, clip, start);
  }
  Pixels pixels(static_cast<int>(clip.size().x), static_cast<int>(clip.size().y));
  const PixelRows mirrored = PixelRows::Of(pixels);
  Mirror(from, mirrored, corners, std::ceil(around.max.x) - upperLeft.x, start);
  Lay(into, clip, mirrored, clip.min);
}

// Each pixel is seen whose middle lies between the corners.
void LayTurned(const PixelRows& into, const Box& clip, const PixelRows& from,
               const Corners& corners, const Box& part) {
  if (from.width < 2 || from.height < 2) {  // without neighbours that could be mixed
    Pixels pixels(std::max(2, from.width), std::max(2, from.height));
    const PixelRows wider = PixelRows::Of(pixels);
    const Vec2 size = wider.all().max;
    Stretch(from, wider, {Vec2(0, size.y), Vec2(0), Vec2(size.x, 0), size}, ~0u);
    return LayTurned(into, clip, wider, corners, part);
  }
  using Point = glm::dvec2;
  const Point origin = corners[0], size(from.width, from.height);
  const Point along = Point(corners[3]) - origin, up = Point(corners[1]) - origin;
  const double area = along.x * up.y - along.y * up.x;
  if (area == 0) return;
  // Where the middles of pixels lie in the picture: how far apart those of a row are, and of a
  // column, and the first of all.
  constexpr int kBits = 20;  // for fractions of a pixel
  const auto fixed = [](double pixels) { return std::llround(pixels * (1 << kBits)); };
  const Point perArea = Point(part.size()) * size / area;
  const Point inRow = Point(up.y, along.y) * perArea, inColumn = -Point(up.x, along.x) * perArea;
  const Point first = Point(part.min.x, 1 - part.min.y) * size - 0.5 + (0.5 - origin.x) * inRow +
                      (0.5 - origin.y) * inColumn + 1.0 / 512;  // shares are rounded down
  const int64_t rightU = fixed(inRow.x), rightV = fixed(inRow.y);
  const int64_t downU = fixed(inColumn.x), downV = fixed(inColumn.y);
  const int64_t firstU = fixed(first.x), firstV = fixed(first.y);
  const int64_t lastU = fixed(size.x - 1) - 1, lastV = fixed(size.y - 1) - 1;

  // Across a picture that is turned, memory isn't read in its order: the rows to come are fetched.
  const int64_t ahead = (8 * downV >> kBits) * from.pitch + (8 * downU >> kBits);

  const Box rows = clip.Common(Box::Around(corners));
  const auto after = [](double at) { return static_cast<int>(std::ceil(at - 0.5)); };
  for (int y = after(rows.min.y); y < after(rows.max.y); ++y) {
    const double middle = y + 0.5;
    double left = rows.max.x, right = rows.min.x;
    for (size_t i = 0; i < 4; ++i) {
      const Point a = corners[i], b = corners[(i + 1) % 4];
      if ((a.y <= middle) == (b.y <= middle)) continue;
      const double x = a.x + (b.x - a.x) * (middle - a.y) / (b.y - a.y);
      left = std::min(left, x);
      right = std::max(right, x);
    }
    const int begin = after(std::max<double>(left, rows.min.x));
    const int end = after(std::min<double>(right, rows.max.x));
    int64_t u = firstU + downU * y + rightU * begin, v = firstV + downV * y + rightV * begin;
    uint32_t* const stop = into.At(end, y);
    for (uint32_t* at = into.At(begin, y); at < stop; ++at, u += rightU, v += rightV) {
      const int64_t inU = std::clamp<int64_t>(u, 0, lastU), inV = std::clamp<int64_t>(v, 0, lastV);
      const uint32_t* pixel = from.first + (inV >> kBits) * from.pitch + (inU >> kBits);
      __builtin_prefetch(pixel + ahead);
      uint64_t above, below;
      std::memcpy(&above, pixel, sizeof above);
      std::memcpy(&below, pixel + from.pitch, sizeof below);
      if ((above | below) == 0) continue;
      auto mixed = static_cast<uint32_t>(above);
      if (above != below || above >> 32 != mixed) {  // else all four are alike, as in most places
        constexpr int kRest = kBits - kPlaceBits;
        const Shares& shares = kShares[inV >> kRest & (kPlaces - 1)][inU >> kRest & (kPlaces - 1)];
        mixed = Mixed(above, below, shares);
      }
      LayPixel(mixed, *at);
    }
  }
}

}  // namespace engine
