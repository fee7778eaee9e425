#pragma once

#include <optional>

#include "engine/drawing/Painter.h"
#include "engine/drawing/Visual.h"
#include "engine/scene/RectTransform.h"

namespace engine {

enum class CanvasMode { OverScreen, OnCamera };

// What an element inherits from those above it while its canvas draws.
struct CanvasPen {
  Painter& painter;
  Mat4 toPixels;      // from the world
  float opacity = 1;  // of the groups above
  int clips = 0;      // that this element has added
};

// A component that has a say when its canvas draws: on each object all of them set the pen, for it
// and for what lies below it, and then draw.
struct CanvasPart {
  virtual ~CanvasPart() = default;
  virtual void SetPen(CanvasPen&) {}
  virtual void DrawWith(const CanvasPen&) {}
  virtual bool HasArea() const { return false; }  // a finger can be over it
};

// The top of an interface. Its units scale with the screen from the reference size, and it always
// covers the whole screen: the canvas places and sizes its own rectangle, which must be one.
//
// Every canvas lies in the world of a camera: its own, or the main one if it is over the screen. So
// the world position of an element is the point of that world which is seen behind it, and a coin
// can fly from a patient to the counter by the counter's position. It follows the camera. Over the
// screen means only that it is drawn after all cameras.
//
// A canvas below another one is laid out by that one, but drawn on its own, by its own order.
class Canvas : public Component, private Drawable, private Overlay {
  SCENE(Canvas, Component, _mode, _camera, _sorting, _order, _reference, _match, _expand)

 public:
  static constexpr bool kNeedsRect = true;
  CanvasMode mode() const { return _mode; }
  void SetMode(CanvasMode mode);
  Ref<Camera> camera() const { return _camera; }
  void SetCamera(Ref<Camera> camera);
  const std::string& sorting() const { return _sorting; }
  void SetSorting(std::string layer) { _sorting = std::move(layer); }
  int order() const { return _order; }
  void SetOrder(int order) { _order = order; }
  Vec2 reference() const { return _reference; }
  void SetReference(Vec2 size);
  void SetExpand(bool expand);
  float scale() const;  // pixels for one unit

  Vec2 FromScreen(Vec2 screen) const;  // to the world points of its elements
  Vec2 ToScreen(Vec2 world) const;

 protected:
  int StartOrder() const override { return -1000; }  // its elements are in place for all others
  void OnCreated() override { Fit(); }
  void OnEnabled() override;
  void OnStarted() override { Fit(); }
  void OnLateFrame() override { Fit(); }
  void OnDisabled() override;

 private:
  friend Ref<SceneObject> InterfaceAt(Vec2 screen);

  // What it covers: pixels of the screen, and a part of the world.
  struct View {
    Vec2 pixels{0};
    Box world;
    bool operator==(const View&) const = default;
  };
  View Seen() const;
  float ScaleFor(Vec2 pixels) const;
  Ref<Canvas> Above() const;  // the one that lays this one out
  void Fit();
  void Join();
  void Leave();
  void DrawTree(Painter& painter, const Mat4& toPixels) const;
  Ref<SceneObject> ElementAt(Vec2 screen) const;
  std::array<float, 4> Rank() const;  // the greater one is drawn later

  Place PlaceInOrder() const override;
  const SceneObject& DrawnObject() const override { return object(); }
  Box DrawnBounds() const override;
  void DrawOn(Painter& painter, const Mat4& toPixels) override;
  int OverlayOrder() const override { return _order; }
  void DrawOverlay(Painter& painter) override;

  CanvasMode _mode = CanvasMode::OverScreen;
  Maybe<Camera> _camera;  // none: the main one
  std::string _sorting = "Default";
  int _order = 0;
  Vec2 _reference{1920, 1080};
  float _match = 0.5f;   // 0 scales with the width, 1 with the height
  bool _expand = false;  // never smaller than the reference in either direction

  View _fitted;
  uint32_t _fittedVersion = 0;  // of its transform
  bool _overScreen = false;     // joined that way
};

// The topmost interface element under a point of the screen that fingers don't pass through: it, or
// something above it, takes pointer events, or it blocks fingers. None if there is none.
Ref<SceneObject> InterfaceAt(Vec2 screen);

// What a canvas draws: the base of Image and Text.
class Graphic : public Visual, public CanvasPart {
  SCENE(Graphic, Visual, _blocksFingers)

 public:
  static constexpr bool kNeedsRect = true;
  bool blocksFingers() const { return _blocksFingers; }
  void SetBlocksFingers(bool blocks) { _blocksFingers = blocks; }
  RectTransform& rect() const;

 protected:
  bool HasArea() const override { return true; }

  bool _blocksFingers = false;
};

enum class FillFrom { None, Left, Right, Bottom, Top, Around };

class Image : public Graphic {
  SCENE(Image, Graphic, _picture, _fill, _fillFrom, _keepShape, _sliced, _pivot)

 public:
  const std::shared_ptr<Picture>& picture() const override { return _picture; }
  void SetPicture(std::shared_ptr<Picture> picture) override { _picture = std::move(picture); }
  float fill() const { return _fill; }  // the share that is shown, 0..1
  void SetFill(float share) { _fill = share; }

 protected:
  void DrawWith(const CanvasPen& pen) override;

 private:
  Box Area() const;  // what the whole picture covers, in its own space
  void DrawPart(const CanvasPen& pen, Box area, Box part) const;
  void DrawAround(const CanvasPen& pen, Box area) const;

  std::shared_ptr<Picture> _picture;  // none: a plain rectangle
  float _fill = 1;
  FillFrom _fillFrom = FillFrom::None;  // Around: clockwise from the top
  bool _keepShape = false;              // the picture keeps its proportions inside the rectangle
  float _sliced = 0;  // picture units at each edge that keep their size when it is stretched
  std::optional<Vec2> _pivot;  // where it then lies in there: 0..1, else the middle
};

// Shows what lies below it only inside its rectangle.
class RectMask : public Component, public CanvasPart {
  SCENE(RectMask, Component)

 public:
  static constexpr bool kNeedsRect = true;

 protected:
  void SetPen(CanvasPen& pen) override;
};

// One opacity for everything below it; it can also keep fingers away.
class CanvasGroup : public Component, public CanvasPart {
  SCENE(CanvasGroup, Component, _opacity, _interactable, _blocksFingers)

 public:
  float opacity() const { return _opacity; }
  void SetOpacity(float opacity) { _opacity = opacity; }
  Colour colour() const { return {1, 1, 1, _opacity}; }  // so that FadeTo works on it
  void SetColour(Colour colour) { _opacity = colour.a; }
  bool interactable() const { return _interactable; }
  void SetInteractable(bool interactable) { _interactable = interactable; }
  bool blocksFingers() const { return _blocksFingers; }
  void SetBlocksFingers(bool blocks) { _blocksFingers = blocks; }

 protected:
  void SetPen(CanvasPen& pen) override { pen.opacity *= _opacity; }

 private:
  float _opacity = 1;
  bool _interactable = true;
  bool _blocksFingers = true;  // off: fingers pass through everything below it
};

}  // namespace engine
