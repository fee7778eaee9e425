#pragma once

#include <optional>

#include "engine/drawing/Painter.h"

namespace engine {

// A picture that a renderer holds as it was drawn in one size.
class Sheet {
 public:
  Sheet(int width, int height) : width(width), height(height) {}
  Sheet(const Sheet&) = delete;
  Sheet& operator=(const Sheet&) = delete;
  virtual ~Sheet() = default;

  // It may take some frames until a large one is there. Brings the next piece; true with the last.
  virtual bool Arrive() { return true; }
  // Whether nothing shines through this part of it, 0..1 from its lower left.
  virtual bool Covers(const Box&) const { return false; }

  const int width, height;     // pixels
  bool premultiplied = false;  // its colours already are as weak as they are opaque
  bool covered = false;        // something hid all of it in the last frame that drew it
};

uint32_t ToneOf(Colour colour);  // as a pixel has it, blue first

// Where an area lies between four corners, 0..1 from the first one; none if they have no room.
std::optional<Box> Between(const Corners& corners, const Box& area);

// One thing that is drawn. Points are pixels from the upper left corner.
struct Stroke {
  Sheet* sheet;  // none for a plain area
  Corners corners;
  bool upright;  // not turned, be it by less than a pixel
  Box part;      // of the sheet, 0..1 from its lower left
  uint32_t tone;
  std::optional<Box> clip;  // only what lies inside is drawn

  Box around() const;  // whole pixels
  bool operator==(const Stroke&) const = default;
  // What of it lies in an area; none if nothing does.
  std::optional<Box> In(const Box& area) const;
  // Whether nothing that lies below it is seen there.
  bool Covers(const Box& area) const;
};

// Brings strokes to the screen, or into sheets. All pixels that it is given have blue first.
class Renderer {
 public:
  virtual ~Renderer() = default;

  virtual int largest() const = 0;  // the most pixels that a sheet's side may have
  // Whether sheets stay in the memory that all programs share, so that little should be held.
  virtual bool sharesMemory() const { return false; }
  // None if there is no memory for it.
  virtual std::unique_ptr<Sheet> Hold(Pixels pixels) = 0;
  virtual void Change(Sheet& sheet, Vec2 upperLeft, const Pixels& pixels) = 0;
  // One that can be drawn into, and what it shows then, red first.
  virtual std::unique_ptr<Sheet> MakeTarget(int width, int height) = 0;
  virtual Pixels Read(const Sheet& target) = 0;
  // Before a sheet goes.
  virtual void Forget(const Sheet&) {}

  // What follows goes to the screen, of this many pixels, or to a sheet, which is empty at first.
  virtual void Begin(Vec2 size, Sheet* target) = 0;
  virtual void Draw(const Stroke& stroke) = 0;
  virtual void End() = 0;

  virtual void BeginFrame() = 0;
  virtual void EndFrame() = 0;
  // The window may have lost what it showed.
  virtual void DrawAllAnew() {}
  // What was made ready for strokes that are no longer drawn goes; once a frame.
  virtual void Tidy() {}
};

}  // namespace engine
