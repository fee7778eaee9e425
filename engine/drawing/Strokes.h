#pragma once

#include "engine/drawing/Renderer.h"

namespace engine {

// What a window shows, stroke by stroke, and what it shall show next: where the two are the same,
// nothing needs to be drawn.
class Strokes {
 public:
  void Add(const Stroke& stroke) { _next.push_back(stroke); }
  // Before a sheet changes or goes.
  void Forget(const Sheet& sheet);
  // Takes the next ones for those that are shown; what has hardly moved stays where it is. Returns
  // where they look different, in small areas that lie apart: all of the screen if it is drawn
  // anew. Each sheet learns whether it is covered.
  std::vector<Box> Show(const Box& screen, bool anew);
  // Those that can be seen in an area, and maybe some that lie elsewhere: all from the last one on
  // that covers it; just all if none does.
  std::span<const Stroke> SeenIn(const Box& area) const;

 private:
  void Hold();

  std::vector<Stroke> _shown, _next;
};

}  // namespace engine
