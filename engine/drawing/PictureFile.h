#pragma once

#include <memory>
#include <string>

#include "engine/drawing/Picture.h"

struct SDL_Surface;

namespace engine {

// Pictures that don't ship with the program, as PNG, JPEG or SVG files anywhere. None for a file
// that is missing, broken or vast.
std::shared_ptr<Picture> ReadPicture(const std::string& file);
// From what such a file holds.
std::shared_ptr<Picture> ReadPicture(const std::string& content, const std::string& name);
bool WritePicture(const std::string& file, Pixels pixels);  // as PNG
enum class PictureFormat { Png, Jpeg };
std::string EncodePicture(Pixels pixels, PictureFormat format);  // as its file; empty if that fails

// What a surface of the drawing library shows; it is freed. No pixels for none.
Pixels TakePixels(SDL_Surface* loaded);

}  // namespace engine
