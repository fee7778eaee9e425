#pragma once

#include "engine/drawing/Painter.h"

struct SDL_Renderer;
struct SDL_Texture;

namespace engine {

uint32_t ToneOf(Colour colour);  // as a pixel has it, blue first

// One thing that is drawn. Points are pixels from the upper left corner.
struct Stroke {
  SDL_Texture* texture;  // none for a plain area
  Corners corners;
  bool upright;  // not turned, be it by less than a pixel
  Box part;      // of the texture, 0..1 from its lower left
  uint32_t tone;
  std::optional<Box> clip;  // only what lies inside is drawn

  bool operator==(const Stroke& other) const;
  // What of it lies in an area; none if nothing does.
  std::optional<Box> In(const Box& area) const;
};

// Draws it as two triangles, at once or one after the other.
void DrawTriangles(SDL_Renderer* renderer, const Stroke& stroke, bool atOnce);

// What a window shows, stroke by stroke, and what it shall show next: where the two are the same,
// nothing needs to be drawn.
class Strokes {
 public:
  void Add(const Stroke& stroke) { _next.push_back(stroke); }
  // Before a texture changes or goes.
  void Forget(const SDL_Texture* texture);
  // Takes the next ones for those that are shown. Returns where they look different, in areas that
  // lie apart: what has changed is whole in one of them.
  std::vector<Box> Show(const Box& screen);
  const std::vector<Stroke>& shown() const { return _shown; }

 private:
  std::vector<Stroke> _shown, _next;
};

}  // namespace engine
