#include "engine/drawing/PlainRenderer.h"

#include <SDL.h>
#include <malloc.h>

#include <cstring>

#include "engine/drawing/TrimmedPicture.h"

namespace engine {
namespace {

constexpr uint32_t kBlack = 0xFF000000;

PixelRows RowsOf(const Sheet& sheet) { return static_cast<const PlainSheet&>(sheet).rows(); }

// Moves a stroke to where it can be drawn. Neighbours must meet in the same pixel; what has none
// may lie between two, unless it is as large as its sheet: then it is sharp only where the pixels
// of both meet.
void Settle(Stroke& stroke) {
  constexpr float kSteps = 8;  // in a pixel; so that what sways comes by the same places again
  const auto round = [&](float steps) {
    for (Vec2& corner : stroke.corners) corner = glm::round(corner * steps) / steps;
  };
  const float most = stroke.upright ? 0 : 0.25f;  // as of a trunk that is cut off below
  const bool isWhole = glm::distance(stroke.part.size(), Vec2(1)) < 1e-3f;
  if (!isWhole || !stroke.sheet ||
      static_cast<const PlainSheet&>(*stroke.sheet).AlongEdges() > most) {
    return round(stroke.upright ? 1 : 2);
  }
  const Box place = Box::Around(stroke.corners);
  const Vec2 own(stroke.sheet->width, stroke.sheet->height);
  if (!stroke.upright || glm::any(glm::greaterThan(glm::abs(place.size() - own), Vec2(0.5f)))) {
    return round(kSteps);
  }
  const Vec2 from = glm::round(place.center() - own / 2.0f);
  for (Vec2& corner : stroke.corners) {
    corner = from + own * Vec2(glm::greaterThan(corner, place.center()));
  }
}

// Cuts an upright stroke that is longer than the screen to what is near it, in whole pixels of its
// sheet.
void CutToScreen(Stroke& stroke, Vec2 screen) {
  const Vec2 sheet(stroke.sheet->width, stroke.sheet->height);
  for (const int side : {0, 1}) {
    const float low = stroke.corners[0][side], high = stroke.corners[2][side];
    const float start = std::min(low, high), end = std::max(low, high);
    if (end - start <= screen[side]) continue;
    float &min = stroke.part.min[side], &max = stroke.part.max[side];
    const float first = std::round(min * sheet[side]), last = std::round(max * sheet[side]);
    const float scale = (end - start) / std::max(1.0f, last - first);
    const auto beside = [&](float pixels) {
      return std::max(0.0f, std::floor(pixels / scale) - 1);
    };
    const float before = beside(-start), after = beside(end - screen[side]);
    for (Vec2& corner : stroke.corners) {
      float& at = corner[side];
      at = std::round(at == start ? start + before * scale : end - after * scale);
    }
    min = (first + (low < high ? before : after)) / sheet[side];
    max = (last - (low < high ? after : before)) / sheet[side];
  }
}

void Lay(Stroke stroke, const PixelRows& into, const Box& clip, PlainCopies& copies) {
  const auto area = stroke.In(clip);
  if (!area) return;
  const Box place = stroke.around();
  const Vec2 size = place.size(), screen = into.all().size();
  if (!stroke.sheet) {
    return stroke.upright
               ? Fill(into, area->Common(place), stroke.tone)
               : LayTurned(into, *area, {&stroke.tone, 1, 1, 1}, stroke.corners, stroke.part);
  }
  // Of one that is still larger, a single pixel could fill the screen.
  const bool canBeCopied = size.x * size.y <= (stroke.upright ? 100 : 1) * screen.x * screen.y;
  if (stroke.upright && canBeCopied) {
    if (!Box::Around(stroke.corners).HasRoom()) return;
    CutToScreen(stroke, screen);
  }
  if (const auto copy = canBeCopied ? copies.Of(stroke) : std::nullopt) {
    Lay(into, *area, *copy, stroke.around().min);
  } else {
    const PixelRows sheet = copies.Toned(*stroke.sheet, stroke.tone);
    if (stroke.upright && canBeCopied) {
      LayStretched(into, *area, Shown(sheet, stroke.part), stroke.corners);
    } else {
      LayTurned(into, *area, sheet, stroke.corners, stroke.part);
    }
  }
}

}  // namespace

PlainRenderer::PlainRenderer(SDL_Renderer* renderer)
    : _sdl(renderer), _window(SDL_RenderGetWindow(renderer)) {}

std::unique_ptr<Sheet> PlainRenderer::Hold(Pixels pixels) {
  return std::make_unique<PlainSheet>(std::move(pixels));
}

void PlainRenderer::Change(Sheet& sheet, Vec2 upperLeft, const Pixels& pixels) {
  Forget(sheet);
  static_cast<PlainSheet&>(sheet).Changed();
  const int x = static_cast<int>(upperLeft.x), y = static_cast<int>(upperLeft.y);
  const PixelRows part = RowsOf(sheet).Part(x, y, pixels.width, pixels.height);
  for (int row = 0; row < part.height; ++row) {
    std::memcpy(part.At(0, row), pixels.At(0, row), static_cast<size_t>(part.width) * 4);
  }
  Premultiply(part);
}

std::unique_ptr<Sheet> PlainRenderer::MakeTarget(int width, int height) {
  return Hold(Pixels(width, height));
}

Pixels PlainRenderer::Read(const Sheet& target) {
  const PixelRows rows = RowsOf(target);
  Pixels pixels(target.width, target.height);
  std::memcpy(pixels.bytes.data(), rows.first, pixels.bytes.size());
  return BlueFirst(std::move(pixels));
}

void PlainRenderer::Forget(const Sheet& sheet) {
  _copies.Forget(sheet);
  _strokes.Forget(sheet);
}

void PlainRenderer::Begin(Vec2 size, Sheet* target) {
  if (target) {
    Forget(*target);
    static_cast<PlainSheet&>(*target).Changed();
    _into = RowsOf(*target);
    std::fill_n(_into->first, static_cast<size_t>(_into->width) * _into->height, 0);
    return;
  }
  _size = size;
  _into.reset();
  if (_window) return;
  if (Vec2(_screen.width, _screen.height) != size) {
    _screen = Pixels(static_cast<int>(size.x), static_cast<int>(size.y));
  }
  _into = PixelRows::Of(_screen);
  if (std::exchange(_anew, false)) Fill(*_into, _into->all(), kBlack);
}

void PlainRenderer::Draw(const Stroke& given) {
  Stroke stroke = given;
  if (!stroke.sheet) stroke.tone = Premultiplied(stroke.tone);
  Settle(stroke);
  _into ? Lay(stroke, *_into, _into->all(), _copies) : _strokes.Add(stroke);
}

void PlainRenderer::End() {
  if (_into && _into->first == PixelRows::Of(_screen).first) {
    SDL_Texture* texture = SDL_CreateTextureFromSurface(_sdl, SurfaceOf(*_into).get());
    SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_NONE);
    SDL_RenderCopy(_sdl, texture, nullptr, nullptr);
    SDL_DestroyTexture(texture);
  }
  _into.reset();
}

void PlainRenderer::EndFrame() {
  const bool anew = std::exchange(_anew, false);
  const std::vector<Box> changes = _strokes.Show({Vec2(0), _size}, anew);
  if (changes.empty()) return;
  SDL_Surface* window = SDL_GetWindowSurface(_window);
  SDL_Rect view;
  SDL_RenderGetViewport(_sdl, &view);
  const int width = static_cast<int>(_size.x), height = static_cast<int>(_size.y);
  // It may have another size since this frame began.
  if (!window || view.x + width > window->w || view.y + height > window->h) {
    _anew = true;
    return;
  }
  if (anew) SDL_FillRect(window, nullptr, 0);  // also beside the view

  const bool isAlike = window->format->BytesPerPixel == 4 && window->format->Bmask == 0xFF &&
                       window->format->Rmask == 0xFF0000;
  if (!isAlike && Vec2(_screen.width, _screen.height) != _size) {
    _screen = Pixels(width, height);
  }
  const PixelRows into = isAlike ? PixelRows{static_cast<uint32_t*>(window->pixels), window->w,
                                             window->h, window->pitch / 4}
                                       .Part(view.x, view.y, width, height)
                                 : PixelRows::Of(_screen);
  std::vector<SDL_Rect> places;
  for (const Box& change : changes) {
    const auto strokes = _strokes.SeenIn(change);
    if (strokes.empty() || !strokes.front().Covers(change)) Fill(into, change, kBlack);
    for (const Stroke& stroke : strokes) Lay(stroke, into, change, _copies);

    const Vec2 size = change.size();
    SDL_Rect from{static_cast<int>(change.min.x), static_cast<int>(change.min.y),
                  static_cast<int>(size.x), static_cast<int>(size.y)};
    SDL_Rect& place = places.emplace_back(from);
    place.x += view.x;
    place.y += view.y;
    if (!isAlike) SDL_BlitSurface(SurfaceOf(into).get(), &from, window, &place);
  }
  const int count = static_cast<int>(places.size());
  _anew = (anew ? SDL_UpdateWindowSurface(_window)
                : SDL_UpdateWindowSurfaceRects(_window, places.data(), count)) != 0;
}

void PlainRenderer::Tidy() {
  constexpr int kBetween = 300;  // frames
  _copies.Tidy(_size.x * _size.y);
  if (!_window) {
    _anew = true;
  } else if (++_frames % kBetween == 0) {
    malloc_trim(0);  // what is free between pictures that stay goes back, too
  }
}

}  // namespace engine
