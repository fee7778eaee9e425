#pragma once

#include <string>

#include "engine/drawing/Picture.h"

namespace engine {

// How large a picture the text of an SVG file says it is, in picture units; nothing if it is none.
Vec2 SvgSize(const std::string& text);

// A part of the whole, both in pixels; from the upper left. The whole fills its pixels exactly: a
// half covered row at the edge would show as a seam between pictures that touch. No pixels if it
// can't be drawn; the log says why, and calls it by `name`.
Pixels DrawSvg(const std::string& text, Vec2 whole, const Box& part, const std::string& name);

}  // namespace engine
