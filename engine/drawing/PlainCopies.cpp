#include "engine/drawing/PlainCopies.h"

#include <SDL.h>

namespace engine {

uint8_t Byte(float share) {
  return static_cast<uint8_t>(std::lround(std::clamp(share, 0.0f, 1.0f) * 255));
}

namespace {

// How many times the screen's own pixels are kept ready at most.
constexpr float kMostScreens = 4;

// As a pixel of a texture.
uint32_t ToneOf(Colour colour) {
  return uint32_t{Byte(colour.a)} << 24 | uint32_t{Byte(colour.r)} << 16 |
         uint32_t{Byte(colour.g)} << 8 | Byte(colour.b);
}

uint32_t Toned(uint32_t pixel, uint32_t tone) {
  uint32_t toned = 0;
  for (int shift = 0; shift < 32; shift += 8) {
    toned |= (pixel >> shift & 255) * (tone >> shift & 255) / 255 << shift;
  }
  return toned;
}

void SetTone(SDL_Texture* texture, uint32_t tone) {
  SDL_SetTextureColorMod(texture, tone >> 16 & 255, tone >> 8 & 255, tone & 255);
  SDL_SetTextureAlphaMod(texture, tone >> 24);
}

// Cuts a copy that is longer than the screen to what is near it, in whole pixels of the texture.
void CutToScreen(int& from, int& length, float& start, float& end, float screen) {
  if (end - start <= screen) return;
  const float scale = (end - start) / static_cast<float>(length), begin = start;
  const auto pixel = [&](float at) { return std::floor((at - begin) / scale); };
  const int first = std::max(0, static_cast<int>(pixel(0)) - 1);
  const int last = std::min(length, static_cast<int>(pixel(screen)) + 2);
  if (first >= last) return;
  if (last < length) end = std::round(begin + static_cast<float>(last) * scale);
  if (first > 0) start = std::round(begin + static_cast<float>(first) * scale);
  from += first;
  length = last - first;
}

// Pixels in main memory, row by row from the top.
struct Rows {
  uint32_t* first;
  int width, height;
  int pitch;  // from one row to the next

  uint32_t* At(int x, int y) const { return first + static_cast<ptrdiff_t>(y) * pitch + x; }
};

struct Point {
  Vec2 at, from;  // on the sheet, and in the picture; pixels from the upper left
};

// Copies what lies between three points. A pixel belongs to it if its middle does.
void CopyTriangle(const Rows& from, const Rows& into, const std::array<Point, 3>& points,
                  uint32_t tone) {
  const Vec2 origin = points[0].at, one = points[1].at - origin, other = points[2].at - origin;
  const float area = one.x * other.y - one.y * other.x;
  if (area == 0) return;
  const Vec2 along = points[1].from - points[0].from, across = points[2].from - points[0].from;
  const Vec2 last = Vec2(from.width, from.height) - 0.01f;
  const auto source = [&](float x, float y) {
    const Vec2 way = Vec2(x, y) + 0.5f - origin;
    const float first = (way.x * other.y - way.y * other.x) / area;
    const float second = (one.x * way.y - one.y * way.x) / area;
    return glm::clamp(points[0].from + first * along + second * across, Vec2(0), last) * 65536.0f;
  };
  const auto [top, bottom] = std::minmax({points[0].at.y, points[1].at.y, points[2].at.y});
  const int end = std::min(into.height, static_cast<int>(std::ceil(bottom - 0.5f)));
  for (int y = std::max(0, static_cast<int>(std::ceil(top - 0.5f))); y < end; ++y) {
    const float middle = static_cast<float>(y) + 0.5f;
    float left = static_cast<float>(into.width), right = 0;
    for (size_t i = 0; i < 3; ++i) {
      const Vec2 a = points[i].at, b = points[(i + 1) % 3].at;
      if ((a.y <= middle) == (b.y <= middle)) continue;
      const float x = a.x + (b.x - a.x) * (middle - a.y) / (b.y - a.y);
      left = std::min(left, x);
      right = std::max(right, x);
    }
    const int begin = std::max(0, static_cast<int>(std::ceil(left - 0.5f)));
    const int count = std::min(into.width, static_cast<int>(std::ceil(right - 0.5f))) - begin;
    if (count <= 0) continue;
    const Vec2 start = source(static_cast<float>(begin), static_cast<float>(y));
    const Vec2 stop = source(static_cast<float>(begin + count - 1), static_cast<float>(y));
    const Vec2 step = (stop - start) / static_cast<float>(std::max(1, count - 1));
    int u = static_cast<int>(start.x), v = static_cast<int>(start.y);
    const int stepU = static_cast<int>(step.x), stepV = static_cast<int>(step.y);
    uint32_t* pixel = into.At(begin, y);
    for (int i = 0; i < count; ++i, u += stepU, v += stepV) pixel[i] = *from.At(u >> 16, v >> 16);
    if (tone == ~0u) continue;
    for (int i = 0; i < count; ++i) pixel[i] = Toned(pixel[i], tone);
  }
}

}  // namespace

PlainCopies::~PlainCopies() {
  Drop([](const Look&, const Copy&) { return true; });
  if (_sheet) SDL_DestroyTexture(_sheet);
}

void PlainCopies::Drop(auto which) {
  std::erase_if(_copies, [&](const auto& each) {
    const auto& [look, copy] = each;
    if (!which(look, copy)) return false;
    if (copy.ready) {
      SDL_DestroyTexture(copy.ready);
      _pixels -= look.width * look.height;
    }
    return true;
  });
}

void PlainCopies::Forget(SDL_Texture* texture) {
  Drop([texture](const Look& look, const Copy&) { return look.texture == texture; });
}

void PlainCopies::Tidy() {
  Drop([this](const Look&, const Copy& copy) { return copy.used < _frame; });
  ++_frame;
}

// SDL stretches all that it is given before it cuts it to the screen.
void PlainCopies::Upright(SDL_Texture* texture, Box place, Box part, Colour colour, Vec2 screen) {
  int width = 0, height = 0;
  SDL_QueryTexture(texture, nullptr, nullptr, &width, &height);
  const Vec2 size(width, height);
  const Vec2 from = glm::round(Vec2(part.min.x, 1 - part.max.y) * size);
  const Vec2 to = glm::max(glm::round(Vec2(part.max.x, 1 - part.min.y) * size), from + 1.0f);
  SDL_Rect source{static_cast<int>(from.x), static_cast<int>(from.y),
                  static_cast<int>(to.x - from.x), static_cast<int>(to.y - from.y)};
  CutToScreen(source.x, source.w, place.min.x, place.max.x, screen.x);
  CutToScreen(source.y, source.h, place.min.y, place.max.y, screen.y);
  const SDL_FRect target{place.min.x, place.min.y, place.size().x, place.size().y};

  const Look look{texture,
                  {source.x, source.y, source.w, source.h},
                  static_cast<int>(target.w),
                  static_cast<int>(target.h),
                  ToneOf(colour)};
  Copy& copy = _copies[look];
  // A second frame tells that it stays.
  const bool room = static_cast<float>(_pixels) < kMostScreens * screen.x * screen.y;
  if (room && copy.used == _frame - 1 && !std::exchange(copy.tried, true)) copy.ready = Make(look);
  copy.used = _frame;
  if (copy.ready) {
    SDL_RenderCopyF(_renderer, copy.ready, nullptr, &target);
    return;
  }
  SetTone(texture, look.tone);
  SDL_RenderCopyF(_renderer, texture, &source, &target);
  SetTone(texture, ~0u);
}

SDL_Texture* PlainCopies::Make(const Look& look) {
  const auto [x, y, width, height] = look.source;
  const SDL_Rect source{x, y, width, height};
  void* pixels = nullptr;
  int pitch = 0;
  // To go back to another target would lose its clip.
  if (SDL_GetRenderTarget(_renderer) ||
      SDL_LockTexture(look.texture, &source, &pixels, &pitch) != 0) {
    return nullptr;
  }
  const Rows rows{static_cast<uint32_t*>(pixels), width, height, pitch / 4};
  bool opaque = look.tone >> 24 == 255;
  for (int row = 0; row < height && opaque; ++row) {
    opaque = std::all_of(rows.At(0, row), rows.At(width, row),
                         [](uint32_t pixel) { return pixel >> 24 == 255; });
  }
  SDL_UnlockTexture(look.texture);
  const bool asItIs = look.tone == ~0u && width == look.width && height == look.height;
  if (asItIs && !opaque) return nullptr;

  SDL_Texture* made =
      SDL_CreateTexture(_renderer, opaque ? SDL_PIXELFORMAT_RGB888 : SDL_PIXELFORMAT_BGRA32,
                        SDL_TEXTUREACCESS_TARGET, look.width, look.height);
  if (!made) return nullptr;
  SDL_SetRenderTarget(_renderer, made);
  SDL_SetTextureBlendMode(look.texture, SDL_BLENDMODE_NONE);
  SetTone(look.texture, look.tone);
  SDL_RenderCopy(_renderer, look.texture, &source, nullptr);
  SDL_SetRenderTarget(_renderer, nullptr);
  SetTone(look.texture, ~0u);
  SDL_SetTextureBlendMode(look.texture, SDL_BLENDMODE_BLEND);
  _pixels += look.width * look.height;
  SDL_SetTextureBlendMode(made, opaque ? SDL_BLENDMODE_NONE : SDL_BLENDMODE_BLEND);
  return made;
}

// SDL's own triangles take several times as long.
bool PlainCopies::Turned(SDL_Texture* texture, const Corners& corners, Box part, Colour colour,
                         Vec2 screen) {
  Box place{corners[0], corners[0]};
  for (const Vec2& corner : corners) {
    place = {glm::min(place.min, corner), glm::max(place.max, corner)};
  }
  place = {glm::max(place.min, Vec2(0)), glm::min(place.max, screen)};
  const SDL_Rect target{static_cast<int>(place.min.x), static_cast<int>(place.min.y),
                        static_cast<int>(place.size().x), static_cast<int>(place.size().y)};
  if (target.w <= 0 || target.h <= 0) return true;

  Rows from{};
  void* pixels = nullptr;
  SDL_QueryTexture(texture, nullptr, nullptr, &from.width, &from.height);
  if (SDL_LockTexture(texture, nullptr, &pixels, &from.pitch) != 0) return false;
  from.first = static_cast<uint32_t*>(pixels);
  from.pitch /= 4;
  Rows into{nullptr, target.w, target.h, 0};
  into.first = Sheet(target.w, target.h, into.pitch);
  if (into.first) {
    for (int y = 0; y < target.h; ++y) std::fill(into.At(0, y), into.At(target.w, y), 0);
    const Vec2 last(from.width - 1, from.height - 1);
    const auto point = [&](size_t i, float x, float y) {
      return Point{corners[i] - place.min, glm::floor(Vec2(x, 1 - y) * last)};
    };
    const Point lowest = point(0, part.min.x, part.min.y), upper = point(1, part.min.x, part.max.y);
    const Point highest = point(2, part.max.x, part.max.y),
                lower = point(3, part.max.x, part.min.y);
    CopyTriangle(from, into, {lowest, upper, highest}, ToneOf(colour));
    CopyTriangle(from, into, {lowest, highest, lower}, ToneOf(colour));
    SDL_UnlockTexture(_sheet);
    const SDL_Rect source{0, 0, target.w, target.h};
    SDL_RenderCopy(_renderer, _sheet, &source, &target);
  }
  SDL_UnlockTexture(texture);
  return into.first;
}

uint32_t* PlainCopies::Sheet(int width, int height, int& pitch) {
  if (width > _sheetWidth || height > _sheetHeight) {
    if (_sheet) SDL_DestroyTexture(_sheet);
    // With room for what grows, as each larger sheet is new memory.
    const auto grown = [](int needed, int had) { return needed > had ? needed + needed / 2 : had; };
    _sheetWidth = grown(width, _sheetWidth);
    _sheetHeight = grown(height, _sheetHeight);
    _sheet = SDL_CreateTexture(_renderer, SDL_PIXELFORMAT_BGRA32, SDL_TEXTUREACCESS_STREAMING,
                               _sheetWidth, _sheetHeight);
    if (_sheet) SDL_SetTextureBlendMode(_sheet, SDL_BLENDMODE_BLEND);
  }
  const SDL_Rect used{0, 0, width, height};
  void* pixels = nullptr;
  if (!_sheet || SDL_LockTexture(_sheet, &used, &pixels, &pitch) != 0) return nullptr;
  pitch /= 4;
  return static_cast<uint32_t*>(pixels);
}

}  // namespace engine
