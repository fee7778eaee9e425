#include "engine/drawing/PictureFile.h"

#include <SDL_image.h>

#include <algorithm>

#include "engine/base/Resources.h"

namespace engine {

namespace {

// While it lives, what is read can't take all memory: a picture that claims to be vast is refused
// like any other that can't be read.
class MemoryLimit {
 public:
  MemoryLimit() {
    SDL_GetMemoryFunctions(&_allocate, &_clear, &_extend, &_release);
    SDL_SetMemoryFunctions([](size_t size) { return size > kMost ? nullptr : _allocate(size); },
                           _clear, _extend, _release);
  }
  ~MemoryLimit() { SDL_SetMemoryFunctions(_allocate, _clear, _extend, _release); }

 private:
  static constexpr size_t kMost = size_t{8192} * 8192 * 4;
  static inline SDL_malloc_func _allocate;
  static inline SDL_calloc_func _clear;
  static inline SDL_realloc_func _extend;
  static inline SDL_free_func _release;
};

std::shared_ptr<Picture> Made(SDL_Surface* loaded, const std::string& name) {
  Pixels pixels = TakePixels(loaded);
  if (pixels.bytes.empty()) return nullptr;
  return Picture::FromPixels(name, pixels.width, pixels.height, std::move(pixels.bytes));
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
  const MemoryLimit limit;
  const std::string name = file.substr(file.rfind('/') + 1);
  return Made(IMG_Load(file.c_str()), name.substr(0, name.rfind('.')));
}

std::shared_ptr<Picture> ReadPicture(const std::string& content, const std::string& name) {
  const MemoryLimit limit;
  SDL_RWops* memory = SDL_RWFromConstMem(content.data(), static_cast<int>(content.size()));
  return Made(memory ? IMG_Load_RW(memory, 1) : nullptr, name);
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
