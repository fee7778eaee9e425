#pragma once

#include "engine/drawing/Renderer.h"

struct SDL_Surface;

namespace engine {

// Pixels in main memory, blue first, row by row from the top, and how one lies over another.
struct PixelRows {
  uint32_t* first;
  int width, height;
  int pitch;  // from one row to the next, in pixels

  static PixelRows Of(Pixels& pixels);
  uint32_t* At(int x, int y) const { return first + static_cast<ptrdiff_t>(y) * pitch + x; }
  Box all() const { return {Vec2(0), Vec2(width, height)}; }
  PixelRows Part(int x, int y, int itsWidth, int itsHeight) const {
    return {At(x, y), itsWidth, itsHeight, pitch};
  }
};

// For the library; it is good as long as the pixels are.
std::shared_ptr<SDL_Surface> SurfaceOf(const PixelRows& rows);

// Colours become as weak as they are opaque. All that is mixed below must be so; so are tones.
void Premultiply(const PixelRows& rows);
uint32_t Premultiplied(uint32_t tone);

// A plain area; its corners, as those of a clip, are whole pixels of `into`.
void Fill(const PixelRows& into, const Box& area, uint32_t tone);
// Pixel by pixel, from an upper left corner on.
void Lay(const PixelRows& into, const Box& clip, const PixelRows& from, Vec2 upperLeft);
// Turned, or of any other shape. The same comes out in each clip.
void LayTurned(const PixelRows& into, const Box& clip, const PixelRows& from,
               const Corners& corners, const Box& part);
// In place of what was there. Upright, but maybe mirrored; what lies beside the corners is as the
// edge is.
void Stretch(const PixelRows& from, const PixelRows& into, const Corners& corners, uint32_t tone);
// The same over what was there, in a clip that lies within the pixels around the corners.
void LayStretched(const PixelRows& into, const Box& clip, const PixelRows& from, Corners corners);

}  // namespace engine
