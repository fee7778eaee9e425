#include "Game/Scripts/Effects/Magnifying.h"

namespace Tavimor {

// It may be squeezed for a moment.
Vec2 Magnifying::Reach() const { return _radius * glm::abs(Vec2(transform().worldScale())); }

void Magnifying::OnLateFrame() {
  constexpr float kStrength = 1.7f;  // how many times larger it shows things
  const float radius = Reach().x;
  _sight->SetSize(radius / kStrength);
  const float pixels = std::round(radius / Camera::Main()->size() * Screen::Size().y);
  if (_seen && _seen->size().x == pixels) return;
  _seen = nullptr;  // else it would be drawn once more
  _seen = _sight->DrawInto(static_cast<int>(pixels), static_cast<int>(pixels));
}

Drawable::Place Magnifying::PlaceInOrder() const {
  return {SortingLayerNumber("Default"), _order, transform().position().z};
}

Box Magnifying::DrawnBounds() const {
  const Vec2 middle(transform().position());
  return {middle - Reach(), middle + Reach()};
}

// In strips, whose ends lie under the rim. They begin and end with a pixel of the screen, else one
// would be shifted against the next.
void Magnifying::DrawOn(Painter& painter, const Mat4& toPixels) {
  constexpr int kStrips = 24;
  if (!_seen) return;
  const Box whole = DrawnBounds();
  const Vec2 from(toPixels * glm::vec4(whole.min, 0, 1));
  const Vec2 size = Vec2(toPixels * glm::vec4(whole.max, 0, 1)) - from;
  const auto even = [&](Vec2 share) { return (glm::round(from + share * size) - from) / size; };
  for (int i = 0; i < kStrips; ++i) {
    const float low = static_cast<float>(i) / kStrips, high = static_cast<float>(i + 1) / kStrips;
    const float away = low + high - 1;
    const float half = std::sqrt(1 - away * away) / 2;
    const Box part{even({0.5f - half, low}), even({0.5f + half, high})};
    const auto corner = [&](float x, float y) { return from + Vec2(x, y) * size; };
    painter.Draw(*_seen,
                 {corner(part.min.x, part.min.y), corner(part.min.x, part.max.y),
                  corner(part.max.x, part.max.y), corner(part.max.x, part.min.y)},
                 part, {});
  }
}

}  // namespace Tavimor
