#include "engine/drawing/CardRenderer.h"

#include <SDL.h>

#include "engine/base/Log.h"

namespace engine {
namespace {

SDL_BlendMode Premultiplied() {
  return SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA,
                                    SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
                                    SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
}

class CardSheet : public Sheet {
 public:
  CardSheet(SDL_Texture* texture, int width, int height, Pixels coming = {})
      : Sheet(width, height), texture(texture), _coming(std::move(coming)) {
    SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
    SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
  }
  ~CardSheet() override { SDL_DestroyTexture(texture); }

  // A strip a frame, as the game would stick with all of a vast one.
  bool Arrive() override {
    constexpr int kStrip = 1 << 20;  // pixels
    if (_arrived == height) return true;
    const int rows = std::min(height - _arrived, std::max(1, kStrip / width));
    const SDL_Rect place{0, _arrived, width, rows};
    SDL_UpdateTexture(texture, &place, _coming.At(0, _arrived), width * 4);
    _arrived += rows;
    if (_arrived < height) return false;
    _coming = {};
    return true;
  }

  SDL_Texture* const texture;

 private:
  Pixels _coming;
  int _arrived = 0;  // rows
};

SDL_Texture* TextureOf(const Sheet& sheet) { return static_cast<const CardSheet&>(sheet).texture; }

}  // namespace

CardRenderer::CardRenderer(SDL_Renderer* renderer) : _sdl(renderer) {
  SDL_RendererInfo info;
  if (SDL_GetRendererInfo(renderer, &info) == 0 && info.max_texture_width > 0) {
    _largest = std::min(_largest, info.max_texture_width);
  }
}

std::unique_ptr<Sheet> CardRenderer::Hold(Pixels pixels) {
  const int width = pixels.width, height = pixels.height;
  SDL_Texture* texture =
      SDL_CreateTexture(_sdl, SDL_PIXELFORMAT_BGRA32, SDL_TEXTUREACCESS_STATIC, width, height);
  if (!texture) return nullptr;
  return std::make_unique<CardSheet>(texture, width, height, std::move(pixels));
}

void CardRenderer::Change(Sheet& sheet, Vec2 upperLeft, const Pixels& pixels) {
  const SDL_Rect place{static_cast<int>(upperLeft.x), static_cast<int>(upperLeft.y), pixels.width,
                       pixels.height};
  SDL_UpdateTexture(TextureOf(sheet), &place, pixels.At(0, 0), pixels.width * 4);
}

std::unique_ptr<Sheet> CardRenderer::MakeTarget(int width, int height) {
  SDL_Texture* texture =
      SDL_CreateTexture(_sdl, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_TARGET, width, height);
  if (!texture) return nullptr;
  auto made = std::make_unique<CardSheet>(texture, width, height);
  made->premultiplied = SDL_SetTextureBlendMode(texture, Premultiplied()) == 0;
  return made;
}

Pixels CardRenderer::Read(const Sheet& target) {
  Pixels pixels(target.width, target.height);
  SDL_SetRenderTarget(_sdl, TextureOf(target));
  SDL_RenderReadPixels(_sdl, nullptr, SDL_PIXELFORMAT_RGBA32, pixels.bytes.data(),
                       target.width * 4);
  SDL_SetRenderTarget(_sdl, nullptr);
  return pixels;
}

void CardRenderer::Begin(Vec2, Sheet* target) {
  SDL_SetRenderTarget(_sdl, target ? TextureOf(*target) : nullptr);
  if (target) {
    SDL_SetRenderDrawColor(_sdl, 0, 0, 0, 0);
    SDL_RenderClear(_sdl);
  }
}

void CardRenderer::End() { SDL_SetRenderTarget(_sdl, nullptr); }

void CardRenderer::BeginFrame() {
  SDL_SetRenderDrawColor(_sdl, 0, 0, 0, 255);
  SDL_RenderClear(_sdl);
}

void CardRenderer::EndFrame() { SDL_RenderPresent(_sdl); }

void CardRenderer::SetClip(const std::optional<Box>& clip) {
  if (!clip) return void(SDL_RenderSetClipRect(_sdl, nullptr));
  const Vec2 size = glm::max(clip->size(), Vec2(0));
  const SDL_Rect area{static_cast<int>(clip->min.x), static_cast<int>(clip->min.y),
                      static_cast<int>(size.x), static_cast<int>(size.y)};
  SDL_RenderSetClipRect(_sdl, &area);
}

void CardRenderer::Draw(const Stroke& stroke) {
  const auto& [sheet, corners, upright, part, tone, clip] = stroke;
  SetClip(clip);
  const auto byte = [tone = tone](int shift) { return static_cast<Uint8>(tone >> shift & 255); };
  const SDL_Color colour{byte(16), byte(8), byte(0), byte(24)};
  const auto corner = [&](size_t i, float u, float v) {
    return SDL_Vertex{{stroke.corners[i].x, stroke.corners[i].y}, colour, {u, 1 - v}};
  };
  const SDL_Vertex vertices[] = {
      corner(0, part.min.x, part.min.y), corner(1, part.min.x, part.max.y),
      corner(2, part.max.x, part.max.y), corner(3, part.max.x, part.min.y)};
  const int order[] = {0, 1, 2, 0, 2, 3};
  SDL_SetRenderDrawBlendMode(_sdl, SDL_BLENDMODE_BLEND);
  SDL_RenderGeometry(_sdl, sheet ? TextureOf(*sheet) : nullptr, vertices, 4, order, 6);
}

}  // namespace engine
