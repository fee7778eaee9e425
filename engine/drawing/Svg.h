#pragma once

#include <string>

#include "engine/drawing/Picture.h"

namespace engine {

// How large a picture the text of an SVG file says it is, in picture units; nothing if it is none.
Vec2 SvgSize(const std::string& text);

// It fills the pixels exactly: a half covered row at the edge would show as a seam between pictures
// that touch. No pixels if it can't be drawn; the log says why, and calls it by `name`.
Pixels DrawSvg(const std::string& text, int width, int height, const std::string& name);
// The same for a part of the whole, in pixels from the upper left.
Pixels DrawSvg(const std::string& text, Vec2 whole, const Box& part, const std::string& name);

}  // namespace engine
