#pragma once

#include <memory>
#include <string>

#include "engine/Picture.h"

namespace engine {

// Pictures that don't ship with the program, as PNG or JPEG files anywhere. None for a file that is
// missing or broken.
std::shared_ptr<Picture> ReadPicture(const std::string& file);
// From what such a file holds.
std::shared_ptr<Picture> ReadPicture(const std::string& content, const std::string& name);
bool WritePicture(const std::string& file, const Picture& picture);  // as PNG

}  // namespace engine
