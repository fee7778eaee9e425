#pragma once

#include <array>
#include <compare>
#include <memory>
#include <vector>

#include "engine/drawing/Camera.h"
#include "engine/drawing/Picture.h"

namespace engine {

// Lower left, upper left, upper right, lower right.
using Corners = std::array<Vec2, 4>;
// A box as the four corners that a matrix makes of it.
Corners CornersOf(const Mat4& matrix, const Box& box);

// Puts pixels on the screen, or into a picture. Points are pixels from the lower left corner.
class Painter {
 public:
  virtual ~Painter() = default;

  // A part of a picture (0..1 from its lower left) over four corners, as sharp as it can be there.
  virtual void Draw(Picture& picture, const Corners& corners, Box part, Colour colour) = 0;
  // A plain area.
  virtual void Fill(const Corners& corners, Colour colour) = 0;
  // Only what lies inside is drawn until the matching PopClip; clips narrow one another.
  virtual void PushClip(Box pixels) = 0;
  virtual void PopClip() = 0;
  // Real pixels for one of the painter's: what is made of pixels, as text is, is made that fine.
  virtual float density() const { return 1; }
};

// Something with a place in the drawing order. Enabled ones add themselves to the list below.
struct Drawable {
  virtual ~Drawable() = default;

  struct Place {
    int sorting = 0;  // SortingLayerNumber
    int order = 0;
    float z = 0;  // a smaller one is nearer
  };
  virtual Place PlaceInOrder() const = 0;
  virtual const SceneObject& DrawnObject() const = 0;  // for sorting groups and scene order
  virtual Box DrawnBounds() const = 0;  // in the world; what lies outside is left out
  // `toPixels` turns a world point into one of the painter's.
  virtual void DrawOn(Painter& painter, const Mat4& toPixels) = 0;
};
void AddDrawable(Drawable& drawable);
void RemoveDrawable(Drawable& drawable);

// What lies over the screen is drawn after all cameras, by its order.
struct Overlay {
  virtual ~Overlay() = default;
  virtual int OverlayOrder() const = 0;
  virtual void DrawOverlay(Painter& painter) = 0;
};
void AddOverlay(Overlay& overlay);
void RemoveOverlay(Overlay& overlay);

// When an object is drawn: the greater of two comes later, and so lies in front. What shows nothing
// itself ranks as a plain picture in its place would. Interface elements over the screen are above
// all of these.
class DrawingRank {
 public:
  DrawingRank() = default;
  explicit DrawingRank(const SceneObject& object);
  DrawingRank(const SceneObject& object, const Drawable::Place& place);

  auto operator<=>(const DrawingRank&) const = default;
  bool operator==(const DrawingRank&) const = default;

 private:
  struct Step {
    int sorting = 0, order = 0;
    float nearness = 0;
    int inScene = 0;
    auto operator<=>(const Step&) const = default;
  };
  int _camera = 0;           // the last one that shows it
  std::vector<Step> _steps;  // from the outermost sorting group inwards
};

// A picture of the whole screen as it is now, headless too.
Pixels Screenshot();
// The same as a PNG file. False if it can't be written.
bool WriteScreenshot(const std::string& file);

}  // namespace engine
