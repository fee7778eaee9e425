#pragma once

#include <functional>
#include <map>
#include <string>

#include "engine/drawing/Picture.h"

namespace engine {

// Where texts get pictures that are no packed resources: <sprite name="Album:Cat"> asks the source
// "Album" for "Cat".
using TextPictureSource = std::function<std::shared_ptr<Picture>(const std::string& name)>;
inline std::map<std::string, TextPictureSource>& TextPictureSources() {
  static std::map<std::string, TextPictureSource> sources;
  return sources;
}

}  // namespace engine
