#pragma once

#include "engine/scene/Transform.h"

namespace engine {

// An interface rectangle: it hangs by its anchors in its parent's rectangle. Where both anchors are
// equal, `size` is its size; where they differ, it stretches with the parent and `size` is what it
// is larger. Lengths are in the canvas's units.
class RectTransform : public Transform {
  SCENE(RectTransform, Transform)

 public:
  Vec2 anchorMin() const { return _anchorMin; }  // 0,0 is the parent's lower left corner
  Vec2 anchorMax() const { return _anchorMax; }
  Vec2 pivot() const { return _pivot; }  // 0..1 in itself; it turns and scales about this point
  Vec2 anchoredPosition() const { return _position; }
  Vec2 sizeDelta() const { return _size; }
  void SetAnchors(Vec2 min, Vec2 max);
  void SetPivot(Vec2 pivot);
  void SetAnchoredPosition(Vec2 position);
  void SetSizeDelta(Vec2 size);
  // So that `size()` reads this, whatever the anchors are.
  void SetSize(Vec2 size);

  Vec2 size() const;
  Box rect() const;  // in its own space, around the pivot
  // Lower left, upper left, upper right, lower right in the world.
  std::array<Vec2, 4> WorldCorners() const;
  bool Contains(Vec2 worldPoint) const;

  // Keeps where it is on the screen.
  void MovePivot(Vec2 pivot);

  void CopyPlace(const Transform& from) override;

 protected:
  Vec3 Placed() const override;
  void Place(Vec3 position) override;

 private:
  Vec2 AnchorPoint() const;  // in the parent's space

  Vec2 _anchorMin{0.5f}, _anchorMax{0.5f}, _pivot{0.5f}, _size{100};
};

}  // namespace engine
