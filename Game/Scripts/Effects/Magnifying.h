#pragma once

#include "engine/drawing/Painter.h"

namespace Tavimor {

// The lens of a magnifying glass: what lies under it is seen in it, larger; the template
// Rooms/Lens. It lies below the rim of the glass. The layer Lens isn't seen in it.
class Magnifying : public Component, public Drawable {
  SCENE(Magnifying, Component, _sight, _radius, _order)

 protected:
  void OnEnabled() override { AddDrawable(*this); }
  void OnDisabled() override { RemoveDrawable(*this); }

 private:
  void OnLateFrame() override;
  Vec2 Reach() const;  // from its middle, in the world

  Place PlaceInOrder() const override;
  const SceneObject& DrawnObject() const override { return object(); }
  Box DrawnBounds() const override;
  void DrawOn(Painter& painter, const Mat4& toPixels) override;

  Ref<Camera> _sight;  // sees the middle of what lies under it
  float _radius = 0.7f;
  int _order = 0;

  std::shared_ptr<Picture> _seen;
};

}  // namespace Tavimor
