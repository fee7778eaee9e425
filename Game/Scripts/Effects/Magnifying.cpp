#include "Game/Scripts/Effects/Magnifying.h"

namespace Tavimor {

// It may be squeezed for a moment.
Vec2 Magnifying::Reach() const { return _radius * glm::abs(Vec2(transform().worldScale())); }

void Magnifying::OnLateFrame() {
  constexpr float kAlike = 1.2f;
  constexpr float kStrength = 1.7f;  // how many times larger it shows things
  const float radius = Reach().x;
  _sight->SetSize(radius / kStrength);
  const float pixels = radius / Camera::Main()->size() * Screen::Size().y;
  const float ratio = _seen ? _seen->size().x / pixels : 0;
  if (ratio > kAlike || ratio < 1 / kAlike) {
    _seen = _sight->DrawInto(static_cast<int>(pixels), static_cast<int>(pixels));
  }
}

Drawable::Place Magnifying::PlaceInOrder() const {
  return {SortingLayerNumber("Default"), _order, transform().position().z};
}

Box Magnifying::DrawnBounds() const {
  const Vec2 middle(transform().position());
  return {middle - Reach(), middle + Reach()};
}

// In strips, whose ends lie under the rim.
void Magnifying::DrawOn(Painter& painter, const Mat4& toPixels) {
  constexpr int kStrips = 24;
  if (!_seen) return;
  const Box whole = DrawnBounds();
  for (int i = 0; i < kStrips; ++i) {
    const float low = static_cast<float>(i) / kStrips, high = static_cast<float>(i + 1) / kStrips;
    const float away = low + high - 1;
    const float half = std::sqrt(1 - away * away) / 2;
    const Box part{{0.5f - half, low}, {0.5f + half, high}};
    const auto corner = [&](float x, float y) {
      return Vec2(toPixels * glm::vec4(whole.min + Vec2(x, y) * whole.size(), 0, 1));
    };
    painter.Draw(*_seen,
                 {corner(part.min.x, part.min.y), corner(part.min.x, part.max.y),
                  corner(part.max.x, part.max.y), corner(part.max.x, part.min.y)},
                 part, {});
  }
}

}  // namespace Tavimor
