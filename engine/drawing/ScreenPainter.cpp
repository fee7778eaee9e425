#include "engine/drawing/ScreenPainter.h"

#include <SDL.h>

#include "engine/drawing/CardRenderer.h"
#include "engine/drawing/PlainRenderer.h"

namespace engine {
namespace {

// Not if it lies beside the screen; nor if it is so vast that it can't be cut into whole pixels.
bool CanBeSeen(const Corners& corners, Vec2 screen) {
  constexpr float kFarthest = 1e6f;
  for (const Vec2& corner : corners) {
    if (!(std::abs(corner.x) < kFarthest && std::abs(corner.y) < kFarthest)) return false;
  }
  return Box::Around(corners).Overlaps({Vec2(0), screen});
}

// What was drawn onto nothing has its opacity multiplied into its colours.
void Divide(Pixels& pixels) {
  for (size_t i = 0; i < pixels.bytes.size(); i += 4) {
    const int alpha = pixels.bytes[i + 3];
    if (alpha == 0 || alpha == 255) continue;
    for (size_t c = i; c < i + 3; ++c) {
      pixels.bytes[c] = static_cast<uint8_t>(std::min(255, pixels.bytes[c] * 255 / alpha));
    }
  }
}

std::unique_ptr<Renderer> RendererFor(SDL_Renderer* renderer) {
  SDL_RendererInfo info;
  if (SDL_GetRendererInfo(renderer, &info) == 0 && info.flags & SDL_RENDERER_SOFTWARE) {
    return std::make_unique<PlainRenderer>(renderer);
  }
  return std::make_unique<CardRenderer>(renderer);
}

}  // namespace

ScreenPainter::ScreenPainter(SDL_Renderer* renderer, float density)
    : _renderer(RendererFor(renderer)), _density(density), _textures(*_renderer, density) {}

ScreenPainter::~ScreenPainter() = default;

void ScreenPainter::Begin(Vec2 size, const Picture* target) {
  _size = size;
  _renderer->Begin(size * _density, target ? _textures.Target(*target) : nullptr);
  _clips.clear();
}

void ScreenPainter::End() { _renderer->End(); }

Pixels ScreenPainter::Read(const Picture& target) {
  const Sheet* from = _textures.Target(target);
  if (!from) return {};
  Pixels pixels = _renderer->Read(*from);
  Divide(pixels);
  return pixels;
}

void ScreenPainter::EndFrame() {
  _renderer->EndFrame();
  Tidy();
}

void ScreenPainter::Tidy() {
  _renderer->Tidy();
  _textures.Tidy();
}

void ScreenPainter::Draw(Picture& picture, const Corners& corners, Box part, Colour colour) {
  if (colour.a <= 0) return;
  const Texture* texture = _textures.Of(picture, corners, part, _size);
  if (!texture) return;
  const auto [piece, ofArea] = PieceIn(texture->area, corners, part);
  if (texture->plain) return Fill(piece, *texture->plain * colour);
  if (texture->sheet->premultiplied) {
    colour = {colour.r * colour.a, colour.g * colour.a, colour.b * colour.a, colour.a};
  }
  Add(texture->sheet.get(), piece, ofArea, colour);
}

void ScreenPainter::Fill(const Corners& corners, Colour colour) {
  if (colour.a > 0) Add(nullptr, corners, {Vec2(0), Vec2(1)}, colour);
}

void ScreenPainter::Add(Sheet* sheet, const Corners& corners, Box part, Colour colour) {
  if (!CanBeSeen(corners, _size)) return;
  const bool upright = corners[0].x == corners[1].x && corners[0].y == corners[3].y;
  Stroke stroke{sheet, corners, upright, part, ToneOf(colour), Clip()};
  for (Vec2& corner : stroke.corners) corner = Vec2(corner.x, _size.y - corner.y) * _density;
  _renderer->Draw(stroke);
}

void ScreenPainter::PushClip(Box pixels) {
  if (!_clips.empty()) pixels = pixels.Common(_clips.back());
  _clips.push_back(pixels);
}

void ScreenPainter::PopClip() {
  if (!_clips.empty()) _clips.pop_back();
}

std::optional<Box> ScreenPainter::Clip() const {
  if (_clips.empty()) return std::nullopt;
  const auto [min, max] = _clips.back();
  return Box{glm::round(Vec2(min.x, _size.y - max.y) * _density),
             glm::round(Vec2(max.x, _size.y - min.y) * _density)};
}

}  // namespace engine
