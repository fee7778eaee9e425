#include "engine/drawing/PictureFile.h"

#include <SDL_image.h>

#include <algorithm>
#include <cstdio>

#include "engine/base/Resources.h"

namespace engine {

namespace {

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
  const std::string name = file.substr(file.rfind('/') + 1);
  return Made(IMG_Load(file.c_str()), name.substr(0, name.rfind('.')));
}

std::shared_ptr<Picture> ReadPicture(const std::string& content, const std::string& name) {
  SDL_RWops* memory = SDL_RWFromConstMem(content.data(), static_cast<int>(content.size()));
  return Made(memory ? IMG_Load_RW(memory, 1) : nullptr, name);
}

bool WritePicture(const std::string& file, Pixels pixels) {
  SDL_Surface* surface =
      SDL_CreateRGBSurfaceWithFormatFrom(pixels.bytes.data(), pixels.width, pixels.height, 32,
                                         pixels.width * 4, SDL_PIXELFORMAT_RGBA32);
  const std::string second = SecondName(file);
  const bool written = surface && IMG_SavePNG(surface, second.c_str()) == 0 &&
                       std::rename(second.c_str(), file.c_str()) == 0;
  SDL_FreeSurface(surface);
  return written;
}

}  // namespace engine
