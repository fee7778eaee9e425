#include "engine/drawing/PictureFile.h"

#include <SDL_image.h>

#include <algorithm>

#include "engine/base/Resources.h"
#include "engine/drawing/Svg.h"

namespace engine {

namespace {

// What a PNG or JPEG file claims to measure, in pixels; 0 if it is neither.
Vec2 ClaimedSize(std::string_view file) {
  const auto number = [&](size_t at, size_t bytes) {
    int value = 0;
    for (const char byte : file.substr(std::min(at, file.size()), bytes)) {
      value = value << 8 | static_cast<uint8_t>(byte);
    }
    return value;
  };
  if (file.starts_with("\x89PNG") && file.find("IHDR") == 12) {
    return Vec2(number(16, 4), number(20, 4));
  }
  if (!file.starts_with("\xFF\xD8")) return Vec2(0);
  for (size_t at = 2, length = 0; number(at, 1) == 0xFF; at += 2 + length) {
    const int part = number(at + 1, 1);
    const bool isTable = part == 0xC4 || part == 0xC8 || part == 0xCC;
    if (part >= 0xC0 && part <= 0xCF && !isTable) return Vec2(number(at + 7, 2), number(at + 5, 2));
    length = static_cast<size_t>(number(at + 2, 2));
    const bool hasLength = part >= 0xC0 && part != 0xFF && (part < 0xD0 || part > 0xD9);
    if (!hasLength || length < 2) break;
  }
  return Vec2(0);
}

// What is vast would take all memory.
bool CanBeHeld(Vec2 size) {
  constexpr float kMost = 8192.0f * 8192;  // pixels
  return size.x > 0 && size.y > 0 && size.x * size.y <= kMost;
}

}  // namespace

Pixels TakePixels(SDL_Surface* loaded) {
  SDL_Surface* surface =
      loaded ? SDL_ConvertSurfaceFormat(loaded, SDL_PIXELFORMAT_RGBA32, 0) : nullptr;
  SDL_FreeSurface(loaded);
  if (!surface) return {};
  Pixels pixels(surface->w, surface->h);
  for (int y = 0; y < surface->h; ++y) {
    const auto* row = static_cast<const uint8_t*>(surface->pixels) + y * surface->pitch;
    std::copy(row, row + surface->w * 4, pixels.At(0, y));
  }
  SDL_FreeSurface(surface);
  return pixels;
}

std::shared_ptr<Picture> ReadPicture(const std::string& file) {
  const auto content = ReadFile(file);
  const std::string name = file.substr(file.rfind('/') + 1);
  return content ? ReadPicture(*content, name.substr(0, name.rfind('.'))) : nullptr;
}

std::shared_ptr<Picture> ReadPicture(const std::string& content, const std::string& name) {
  const Vec2 claimed = ClaimedSize(content);
  const bool drawn = claimed == Vec2(0);
  const Vec2 size = drawn ? glm::ceil(SvgSize(content)) : claimed;
  if (!CanBeHeld(size)) return nullptr;
  Pixels pixels;
  if (drawn) {
    pixels = DrawSvg(content, size, {Vec2(0), size}, name);
  } else {
    SDL_RWops* memory = SDL_RWFromConstMem(content.data(), static_cast<int>(content.size()));
    pixels = TakePixels(IMG_Load_RW(memory, 1));
  }
  if (pixels.bytes.empty()) return nullptr;
  return Picture::FromPixels(name, pixels.width, pixels.height, std::move(pixels.bytes));
}

std::string EncodePicture(Pixels pixels, PictureFormat format) {
  constexpr int kJpegQuality = 75;
  constexpr size_t kHeaders = 4096;
  SDL_Surface* surface =
      SDL_CreateRGBSurfaceWithFormatFrom(pixels.bytes.data(), pixels.width, pixels.height, 32,
                                         pixels.width * 4, SDL_PIXELFORMAT_RGBA32);
  if (!surface) return "";
  std::string content(2 * pixels.bytes.size() + kHeaders, '\0');
  SDL_RWops* memory = SDL_RWFromMem(content.data(), static_cast<int>(content.size()));
  const bool written = memory && (format == PictureFormat::Png
                                      ? IMG_SavePNG_RW(surface, memory, 0)
                                      : IMG_SaveJPG_RW(surface, memory, 0, kJpegQuality)) == 0;
  content.resize(written ? static_cast<size_t>(SDL_RWtell(memory)) : 0);
  if (memory) SDL_RWclose(memory);
  SDL_FreeSurface(surface);
  return content;
}

bool WritePicture(const std::string& file, Pixels pixels) {
  const std::string content = EncodePicture(std::move(pixels), PictureFormat::Png);
  return !content.empty() && WriteFile(file, content);
}

}  // namespace engine
