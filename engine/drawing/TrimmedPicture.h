#pragma once

#include "engine/drawing/Painter.h"

namespace engine {

// A picture as it was drawn in one size, without what is empty around it: the parts of a figure lie
// on sheets that are much larger than they are.
struct TrimmedPicture {
  Pixels pixels;               // blue first
  Box area{Vec2(0), Vec2(1)};  // of the picture
};
// Of a part of it, 0..1 from its lower left.
TrimmedPicture TrimmedAt(const Picture& picture, float scale, const Box& part);

// Whether it has so many pixels in that size that to draw it from its file takes many frames.
bool IsVast(const Picture& picture, float scale);
// The pixels that hold all that isn't empty, from the upper left, and one more around them: edges
// are soft.
Box Filled(const Pixels& pixels);
// The same of a larger drawing, with so many pixels, as a small one tells it: a little more than
// that.
Box FilledAsIn(const Pixels& small, Vec2 whole);
Pixels Cut(const Pixels& from, Box area);

// Blue comes first, as on the screen: without a graphics card that is mixed several times faster.
Pixels BlueFirst(Pixels pixels);

// Of corners with a part of a picture over them: the piece over which this area of the picture
// lies, and what it shows of the area.
std::pair<Corners, Box> PieceIn(Box area, const Corners& corners, Box part);

}  // namespace engine
