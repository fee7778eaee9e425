#include "engine/drawing/PixelRows.h"

#include <SDL.h>

#include <cstring>

namespace engine {
namespace {

constexpr int kAtOnce = 8;  // pixels that the processor takes together

// A pixel over another one, which may be part of a picture itself.
inline uint32_t Mixed(uint32_t over, uint32_t below) {
  constexpr uint32_t kLanes = 0x00FF00FF, kHalf = 0x00800080;
  const uint32_t share = over >> 24, rest = 255 - share;
  const auto mixed = [&](uint32_t one, uint32_t other) {
    const uint32_t sum = one * share + other * rest + kHalf;
    return (sum + (sum >> 8 & kLanes)) >> 8 & kLanes;
  };
  const uint32_t blueAndRed = mixed(over & kLanes, below & kLanes);
  const uint32_t greenAndAll = mixed((over >> 8 & 0xFF) | 0x00FF0000, below >> 8 & kLanes);
  return blueAndRed | greenAndAll << 8;
}

inline void LayPixel(uint32_t pixel, uint32_t& into) {
  if (pixel >= 0xFF000000) {
    into = pixel;
  } else if (pixel >> 24 != 0) {
    into = Mixed(pixel, into);
  }
}

// Most pixels of a picture are solid or empty, as their neighbours are.
void LayRow(const uint32_t* from, int count, uint32_t* into) {
  for (; count >= kAtOnce; count -= kAtOnce, from += kAtOnce, into += kAtOnce) {
    uint32_t all = ~0u, any = 0;
    for (int i = 0; i < kAtOnce; ++i) {
      all &= from[i];
      any |= from[i];
    }
    if (all >= 0xFF000000) {
      std::memcpy(into, from, kAtOnce * sizeof *from);
    } else if (any >> 24 != 0) {
      for (int i = 0; i < kAtOnce; ++i) LayPixel(from[i], into[i]);
    }
  }
  for (int i = 0; i < count; ++i) LayPixel(from[i], into[i]);
}

// A veil over all of them.
void MixRow(uint32_t tone, int count, uint32_t* into) {
  uint16_t ofTone[4 * kAtOnce];
  const uint32_t share = tone >> 24, rest = 255 - share;
  for (int i = 0; i < 4 * kAtOnce; ++i) {
    const uint32_t lane = i % 4 == 3 ? 255 : tone >> 8 * (i % 4) & 255;
    ofTone[i] = static_cast<uint16_t>(lane * share + 128);
  }
  for (; count >= kAtOnce; count -= kAtOnce, into += kAtOnce) {
    auto* lanes = reinterpret_cast<uint8_t*>(into);
    for (int i = 0; i < 4 * kAtOnce; ++i) {
      const auto sum = static_cast<uint16_t>(lanes[i] * rest + ofTone[i]);
      lanes[i] = static_cast<uint8_t>((sum + (sum >> 8)) >> 8);
    }
  }
  for (int i = 0; i < count; ++i) into[i] = Mixed(tone, into[i]);
}

struct Area {
  int left, top, right, bottom;
};

Area Within(const PixelRows& rows, const Box& box) {
  const auto at = [](float pixel, int most) {
    return static_cast<int>(std::clamp(pixel, 0.0f, static_cast<float>(most)));
  };
  return {at(box.min.x, rows.width), at(box.min.y, rows.height), at(box.max.x, rows.width),
          at(box.max.y, rows.height)};
}

struct Point {
  Vec2 at, from;  // where it lies, and in its picture; pixels from the upper left
};

// Does something with each pixel that lies between three points, which it does if its middle does,
// and with what is seen there.
void EachInTriangle(const PixelRows& into, const Area& clip, const PixelRows& from,
                    const std::array<Point, 3>& points, auto lay) {
  const Vec2 origin = points[0].at, one = points[1].at - origin, other = points[2].at - origin;
  const float area = one.x * other.y - one.y * other.x;
  if (area == 0) return;
  const Vec2 along = points[1].from - points[0].from, across = points[2].from - points[0].from;
  const Vec2 last = Vec2(from.width, from.height) - 0.01f;
  const auto source = [&](int x, int y) {
    const Vec2 way = Vec2(x, y) + 0.5f - origin;
    const float first = (way.x * other.y - way.y * other.x) / area;
    const float second = (one.x * way.y - one.y * way.x) / area;
    return glm::clamp(points[0].from + first * along + second * across, Vec2(0), last) * 65536.0f;
  };
  const auto [top, bottom] = std::minmax({points[0].at.y, points[1].at.y, points[2].at.y});
  const auto pixel = [](float at, int least, int most) {
    return static_cast<int>(
        std::clamp(std::ceil(at - 0.5f), static_cast<float>(least), static_cast<float>(most)));
  };
  const int end = pixel(bottom, clip.top, clip.bottom);
  for (int y = pixel(top, clip.top, clip.bottom); y < end; ++y) {
    const float middle = static_cast<float>(y) + 0.5f;
    auto left = static_cast<float>(into.width), right = 0.0f;
    for (size_t i = 0; i < 3; ++i) {
      const Vec2 a = points[i].at, b = points[(i + 1) % 3].at;
      if ((a.y <= middle) == (b.y <= middle)) continue;
      const float x = a.x + (b.x - a.x) * (middle - a.y) / (b.y - a.y);
      left = std::min(left, x);
      right = std::max(right, x);
    }
    // All that the screen has of the row is measured, so that each clip shows the same.
    const int begin = pixel(left, 0, into.width), stop = pixel(right, 0, into.width);
    const int first = std::max(clip.left, begin), after = std::min(clip.right, stop);
    if (first >= after) continue;
    const Vec2 start = source(begin, y);
    const Vec2 step =
        (source(stop - 1, y) - start) / static_cast<float>(std::max(1, stop - 1 - begin));
    const int stepU = static_cast<int>(step.x), stepV = static_cast<int>(step.y);
    int u = static_cast<int>(start.x) + (first - begin) * stepU;
    int v = static_cast<int>(start.y) + (first - begin) * stepV;
    uint32_t* const last = into.At(after, y);
    for (uint32_t* at = into.At(first, y); at != last; ++at, u += stepU, v += stepV) {
      lay(*from.At(u >> 16, v >> 16), *at);
    }
  }
}

void EachTurned(const PixelRows& into, const Box& clip, const PixelRows& from,
                const Corners& corners, const Box& part, auto lay) {
  const Vec2 size(from.width, from.height);
  const auto point = [&](size_t i, float x, float y) {
    return Point{corners[i], Vec2(x, 1 - y) * size};
  };
  const Point lowerLeft = point(0, part.min.x, part.min.y),
              upperRight = point(2, part.max.x, part.max.y);
  const Area area = Within(into, clip);
  EachInTriangle(into, area, from, {lowerLeft, point(1, part.min.x, part.max.y), upperRight}, lay);
  EachInTriangle(into, area, from, {lowerLeft, upperRight, point(3, part.max.x, part.min.y)}, lay);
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

void SetTone(const PixelRows& rows, uint32_t tone) {
  const auto lane = [tone](int i) { return tone >> 8 * (i % 4) & 255; };
  uint16_t tones[4 * kAtOnce];
  for (int i = 0; i < 4 * kAtOnce; ++i) tones[i] = static_cast<uint16_t>(lane(i));
  const auto set = [&](uint8_t* lanes, int count) {
    for (int i = 0; i < count; ++i) {
      const uint32_t all = lanes[i] * tones[i];
      lanes[i] = static_cast<uint8_t>((all + (all >> 8) + 1) >> 8);  // a 255th
    }
  };
  for (int y = 0; y < rows.height; ++y) {
    auto* lanes = reinterpret_cast<uint8_t*>(rows.At(0, y));
    int left = rows.width;
    for (; left >= kAtOnce; left -= kAtOnce, lanes += 4 * kAtOnce) set(lanes, 4 * kAtOnce);
    set(lanes, 4 * left);
  }
}

void Fill(const PixelRows& into, const Box& area, uint32_t tone) {
  const auto [left, top, right, bottom] = Within(into, area);
  if (left >= right) return;
  for (int y = top; y < bottom; ++y) {
    if (tone >= 0xFF000000) {
      std::fill(into.At(left, y), into.At(right, y), tone);
    } else {
      MixRow(tone, right - left, into.At(left, y));
    }
  }
}

void Lay(const PixelRows& into, const Box& clip, const PixelRows& from, Vec2 upperLeft) {
  const Box all{upperLeft, upperLeft + Vec2(from.width, from.height)};
  const auto [left, top, right, bottom] = Within(into, clip.Common(all));
  if (left >= right) return;
  const int x = left - static_cast<int>(upperLeft.x), y = top - static_cast<int>(upperLeft.y);
  for (int row = 0; row < bottom - top; ++row) {
    LayRow(from.At(x, y + row), right - left, into.At(left, top + row));
  }
}

void LayTurned(const PixelRows& into, const Box& clip, const PixelRows& from,
               const Corners& corners, const Box& part) {
  EachTurned(into, clip, from, corners, part,
             [](uint32_t pixel, uint32_t& at) { LayPixel(pixel, at); });
}

void CopyTurned(const PixelRows& into, const PixelRows& from, const Corners& corners,
                const Box& part) {
  const Box all{Vec2(0), Vec2(into.width, into.height)};
  EachTurned(into, all, from, corners, part, [](uint32_t pixel, uint32_t& at) { at = pixel; });
}

}  // namespace engine
