#pragma once

#include "engine/drawing/Painter.h"
#include "engine/drawing/Picture.h"
#include "engine/drawing/Visual.h"
#include "engine/scene/Transform.h"

namespace engine {

// A part of a picture, 0..1 from its lower left, and the place that it covers.
struct PicturePiece {
  Box place, part{Vec2(0), Vec2(1)};

  bool CutTo(const Box& window);  // false if nothing is left
};
// A picture of that size over `place`, in nine pieces: the corners keep their size, the edges
// stretch one way, the middle both.
std::array<PicturePiece, 9> Sliced(const Box& place, Vec2 size, float edge);

enum class Tiling { None, Tiled, Sliced };

// Shows a picture in the world. Drawn later means in front: by sorting layer, order, then nearness
// (a smaller z), then scene order.
class SpriteRenderer : public Visual, public Drawable {
  SCENE(SpriteRenderer, Visual, _picture, _tint, _flipX, _flipY, _sorting, _order, _pivot, _tiling,
        _size, _edge, _hiddenRight, _hiddenTop, _hiddenBottom)

 public:
  const std::shared_ptr<Picture>& picture() const override { return _picture; }
  void SetPicture(std::shared_ptr<Picture> picture) override {
    _picture = std::move(picture);
    transform().TellColliders();
  }
  Colour tint() const { return _tint; }  // multiplies with the colour
  void SetTint(Colour tint) { _tint = tint; }
  bool flipX() const { return _flipX; }
  void SetFlipX(bool flip) { _flipX = flip; }
  const std::string& sorting() const { return _sorting; }  // the sorting layer's name
  void SetSorting(std::string layer) { _sorting = std::move(layer); }
  int order() const { return _order; }
  void SetOrder(int order) { _order = order; }
  Vec2 pivot() const { return _pivot.value_or(Vec2(0.5f)); }  // 0..1 from the lower left
  Tiling tiling() const { return _tiling; }
  Vec2 size() const { return _size; }  // in world units, where it is tiled
  void SetSize(Vec2 size) { _size = size; }

  // The share, 0..1, that is cut off; kept as written and clamped when drawn.
  float hiddenRight() const { return _hiddenRight; }
  void SetHiddenRight(float share) { _hiddenRight = share; }
  float hiddenTop() const { return _hiddenTop; }
  void SetHiddenTop(float share) { _hiddenTop = share; }
  float hiddenBottom() const { return _hiddenBottom; }
  void SetHiddenBottom(float share) { _hiddenBottom = share; }

  Box localBounds() const;  // before turn and scale
  Box bounds() const;       // around it in the world
  float AlphaAt(Vec2 world) const;
  // Between the world and the sprite's own area, 0..1 from the lower left of what it shows.
  Vec2 ToPicture(Vec2 world) const;
  Vec2 FromPicture(Vec2 point) const;

  bool inView() const;  // of any camera, now
  // Reported while the frame draws, headless too.
  struct ViewEvent : Event<> {
    explicit ViewEvent(SpriteRenderer& of) : sprite(of) {}
    ViewEvent& operator+=(Handler action);
    SpriteRenderer& sprite;
  };
  ViewEvent OnCameIntoView{*this}, OnLeftView{*this};

  // Something beside it that changes how its picture is drawn. `margin` is how much larger the new
  // picture is on each side, in picture units.
  struct Effect {
    virtual ~Effect() = default;
    using Shown = std::shared_ptr<Picture>;
    virtual Shown Changed(Shown picture, float& /*margin*/) { return picture; }  // in its place
    virtual Shown Behind(const Shown&, float& /*margin*/, Colour&) { return nullptr; }
  };
  void FindEffects();  // told by them when they come and go

 private:
  void OnEnabled() override;
  void OnDisabled() override;

  Place PlaceInOrder() const override;
  const SceneObject& DrawnObject() const override { return object(); }
  Box DrawnBounds() const override { return bounds(); }
  void DrawOn(Painter& painter, const Mat4& toPixels) override;

  Vec2 ShownSize() const;  // in world units, before scale

  friend class Drawing;
  std::shared_ptr<Picture> _picture;
  Colour _tint;
  bool _flipX = false, _flipY = false;
  std::string _sorting = "Default";
  int _order = 0;
  std::optional<Vec2> _pivot;
  Tiling _tiling = Tiling::None;
  Vec2 _size{1};
  float _edge = 0;  // sliced: picture units at each edge that keep their size; 0: a third of it
  float _hiddenRight = 0, _hiddenTop = 0, _hiddenBottom = 0;
  bool _inView = false;           // as it was reported last
  std::vector<Effect*> _effects;  // the live ones on its object
};

// Orders everything below its object as one thing.
class SortingGroup : public Component {
  SCENE(SortingGroup, Component, _sorting, _order)

 public:
  const std::string& sorting() const { return _sorting; }
  void SetSorting(std::string layer) { _sorting = std::move(layer); }
  int order() const { return _order; }
  void SetOrder(int order) { _order = order; }

 private:
  void OnEnabled() override;
  void OnDisabled() override;

  std::string _sorting = "Default";
  int _order = 0;
};

// From back to front: Background, Default, Line0 to Line2 (the lanes of the race), Foreground,
// Effects, Interface, which is also called UI.
int SortingLayerNumber(std::string_view name);

}  // namespace engine
