#pragma once

#include <string>

#include "engine/base/Math.h"

namespace engine {

// The first tag of an SVG file: where it stands, its size, and its other attributes.
struct SvgHead {
  explicit SvgHead(const std::string& text);

  size_t begin = 0, end = 0;  // npos if there is none
  Vec2 size{0};
  std::string viewBox, others;
};

}  // namespace engine
