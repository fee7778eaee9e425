#include "engine/PictureFile.h"

#include <SDL_image.h>

#include <algorithm>
#include <cstdio>

namespace engine {

namespace {

std::shared_ptr<Picture> Taken(SDL_Surface* loaded, const std::string& name) {
  SDL_Surface* surface =
      loaded ? SDL_ConvertSurfaceFormat(loaded, SDL_PIXELFORMAT_RGBA32, 0) : nullptr;
  SDL_FreeSurface(loaded);
  if (!surface) return nullptr;
  Pixels pixels(surface->w, surface->h);
  for (int y = 0; y < surface->h; ++y) {
    const auto* row = static_cast<const uint8_t*>(surface->pixels) + y * surface->pitch;
    std::copy(row, row + surface->w * 4, pixels.At(0, y));
  }
  SDL_FreeSurface(surface);
  return Picture::FromPixels(name, pixels.width, pixels.height, std::move(pixels.bytes));
}

}  // namespace

std::shared_ptr<Picture> ReadPicture(const std::string& file) {
  const std::string name = file.substr(file.rfind('/') + 1);
  return Taken(IMG_Load(file.c_str()), name.substr(0, name.rfind('.')));
}

std::shared_ptr<Picture> ReadPicture(const std::string& content, const std::string& name) {
  SDL_RWops* memory = SDL_RWFromConstMem(content.data(), static_cast<int>(content.size()));
  return Taken(memory ? IMG_Load_RW(memory, 1) : nullptr, name);
}

bool WritePicture(const std::string& file, const Picture& picture) {
  Pixels pixels = picture.Render(1);
  SDL_Surface* surface =
      SDL_CreateRGBSurfaceWithFormatFrom(pixels.bytes.data(), pixels.width, pixels.height, 32,
                                         pixels.width * 4, SDL_PIXELFORMAT_RGBA32);
  const std::string second = file + ".new";
  const bool written = surface && IMG_SavePNG(surface, second.c_str()) == 0 &&
                       std::rename(second.c_str(), file.c_str()) == 0;
  SDL_FreeSurface(surface);
  return written;
}

}  // namespace engine
