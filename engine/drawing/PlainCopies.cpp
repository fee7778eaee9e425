#include "engine/drawing/PlainCopies.h"

#include <SDL.h>

namespace engine {

namespace {

// How many times the screen's own pixels are kept ready at most, and for how many frames after they
// were drawn.
constexpr float kMostScreens = 4;
constexpr int64_t kKept = 60;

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

// Copies what lies between three points. A pixel belongs to it if its middle does. The same comes
// out on every sheet, wherever it lies on the screen, which has columns from `left` to `right`
// there.
void CopyTriangle(const Rows& from, const Rows& into, const std::array<Point, 3>& points,
                  uint32_t tone, int screenLeft, int screenRight) {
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
    float left = static_cast<float>(screenRight), right = static_cast<float>(screenLeft);
    for (size_t i = 0; i < 3; ++i) {
      const Vec2 a = points[i].at, b = points[(i + 1) % 3].at;
      if ((a.y <= middle) == (b.y <= middle)) continue;
      const float x = a.x + (b.x - a.x) * (middle - a.y) / (b.y - a.y);
      left = std::min(left, x);
      right = std::max(right, x);
    }
    const int begin = std::max(screenLeft, static_cast<int>(std::ceil(left - 0.5f)));
    const int count = std::min(screenRight, static_cast<int>(std::ceil(right - 0.5f))) - begin;
    const int first = std::max(0, begin), last = std::min(into.width, begin + count);
    if (first >= last) continue;
    const Vec2 start = source(static_cast<float>(begin), static_cast<float>(y));
    const Vec2 stop = source(static_cast<float>(begin + count - 1), static_cast<float>(y));
    const Vec2 step = (stop - start) / static_cast<float>(std::max(1, count - 1));
    const int stepU = static_cast<int>(step.x), stepV = static_cast<int>(step.y);
    int u = static_cast<int>(start.x) + (first - begin) * stepU;
    int v = static_cast<int>(start.y) + (first - begin) * stepV;
    uint32_t* const end = into.At(last, y);
    for (uint32_t* pixel = into.At(first, y); pixel != end; ++pixel, u += stepU, v += stepV) {
      *pixel = *from.At(u >> 16, v >> 16);
    }
    if (tone == ~0u) continue;
    for (uint32_t* pixel = into.At(first, y); pixel != end; ++pixel) *pixel = Toned(*pixel, tone);
  }
}

// How many pixels of the screen the software renderer can fill at once with a turned part of the
// texture: four times their number goes by the place in the texture, all in whole numbers.
float LargestPart(SDL_Texture* texture) {
  constexpr float kLargestProduct = 5e8f;
  int width = 1, height = 1;
  SDL_QueryTexture(texture, nullptr, nullptr, &width, &height);
  return std::min(2e5f, kLargestProduct / static_cast<float>(std::max(width, height)));
}

void FillUpright(SDL_Renderer* renderer, Box place, uint32_t tone) {
  const SDL_FRect target{place.min.x, place.min.y, place.size().x, place.size().y};
  SDL_SetRenderDrawBlendMode(renderer, tone >> 24 < 255 ? SDL_BLENDMODE_BLEND : SDL_BLENDMODE_NONE);
  SDL_SetRenderDrawColor(renderer, tone >> 16 & 255, tone >> 8 & 255, tone & 255, tone >> 24);
  SDL_RenderFillRectF(renderer, &target);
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
  Drop([this](const Look&, const Copy& copy) {
    return copy.used < (copy.ready ? _frame - kKept : _frame);
  });
  ++_frame;
}

void PlainCopies::Draw(const Stroke& stroke, Vec2 screen) {
  if (!stroke.In({Vec2(0), screen})) return;
  const auto& [texture, corners, upright, part, tone, clip] = stroke;
  const Vec2 low = corners[0], high = corners[2];
  const float width = Distance(low, corners[3]), height = Distance(low, corners[1]);
  // An upright picture is stretched as a whole before it is cut to the screen.
  const bool vast = texture && width * height > 100 * screen.x * screen.y;
  if (upright && !vast && low.x < high.x && low.y > high.y) {
    const Box place{corners[1], corners[3]};
    return texture ? Upright(stroke, place, screen) : FillUpright(_renderer, place, tone);
  }
  if (texture && !upright && Turned(stroke, screen)) return;
  if (!texture || width * height <= LargestPart(texture)) {
    return DrawTriangles(_renderer, stroke, upright);
  }
  const auto half = [&](const Corners& itsCorners, Box itsPart) {
    Draw({texture, itsCorners, stroke.upright, itsPart, stroke.tone, stroke.clip}, screen);
  };
  const auto between = [](Vec2 a, Vec2 b) { return glm::round((a + b) / 2.0f); };
  const Vec2 middle = part.center();
  if (width > height) {
    const Vec2 top = between(corners[1], high), bottom = between(low, corners[3]);
    half({low, corners[1], top, bottom}, {part.min, {middle.x, part.max.y}});
    half({bottom, top, high, corners[3]}, {{middle.x, part.min.y}, part.max});
  } else {
    const Vec2 left = between(low, corners[1]), right = between(high, corners[3]);
    half({low, left, right, corners[3]}, {part.min, {part.max.x, middle.y}});
    half({left, corners[1], high, right}, {{part.min.x, middle.y}, part.max});
  }
}

// SDL stretches all that it is given before it cuts it to the screen.
void PlainCopies::Upright(const Stroke& stroke, Box place, Vec2 screen) {
  const auto& [texture, corners, upright, part, tone, clip] = stroke;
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
                  tone};
  Copy& copy = _copies[look];
  // A second frame tells that it stays. And SDL shifts what it cuts while it stretches it.
  const bool room = static_cast<float>(_pixels) < kMostScreens * screen.x * screen.y;
  const bool cut = clip && !(clip->Contains(glm::max(place.min, Vec2(0))) &&
                             clip->Contains(glm::min(place.max, screen)));
  // To go back to another target would lose its clip.
  if ((cut || (room && copy.used == _frame - 1)) && !SDL_GetRenderTarget(_renderer) &&
      !std::exchange(copy.tried, true)) {
    copy.ready = Make(look);
  }
  copy.used = room ? _frame : _frame - kKept;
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
  if (SDL_LockTexture(look.texture, &source, &pixels, &pitch) != 0) return nullptr;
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
bool PlainCopies::Turned(const Stroke& stroke, Vec2 screen) {
  const auto& [texture, corners, upright, part, tone, clip] = stroke;
  const auto seen = stroke.In({Vec2(0), screen});
  if (!seen) return true;
  const Box place = *seen;
  const SDL_Rect target{static_cast<int>(place.min.x), static_cast<int>(place.min.y),
                        static_cast<int>(place.size().x), static_cast<int>(place.size().y)};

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
    const Vec2 size(from.width, from.height);
    const auto point = [&](size_t i, float x, float y) {
      return Point{corners[i] - place.min, Vec2(x, 1 - y) * size};
    };
    const Point lowest = point(0, part.min.x, part.min.y), upper = point(1, part.min.x, part.max.y);
    const Point highest = point(2, part.max.x, part.max.y),
                lower = point(3, part.max.x, part.min.y);
    const int left = -target.x, right = static_cast<int>(screen.x) - target.x;
    CopyTriangle(from, into, {lowest, upper, highest}, tone, left, right);
    CopyTriangle(from, into, {lowest, highest, lower}, tone, left, right);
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
