#include "Game/Scripts/Effects/SeenAt.h"

namespace Tavimor {

namespace {

// Below a finger, which is broader than the gap between two prongs.
float AlphaUnder(const SpriteRenderer& sprite, Vec2 point) {
  constexpr float kFinger = 0.2f;  // units
  float alpha = 0;
  for (const Vec2 way :
       {Vec2(0), Vec2(kFinger, 0), Vec2(-kFinger, 0), Vec2(0, kFinger), Vec2(0, -kFinger)}) {
    if (sprite.bounds().Contains(point + way)) alpha = std::max(alpha, sprite.AlphaAt(point + way));
  }
  return alpha;
}

}  // namespace

Ref<SceneObject> SeenAt(Vec2 screen) {
  constexpr float kSolid = 0.5f;
  const Vec2 point(Camera::Main()->ScreenToWorld(screen));
  std::vector<std::pair<DrawingRank, Ref<SpriteRenderer>>> there;
  for (const auto& sprite : FindAllInScenes<SpriteRenderer>()) {
    if (!sprite->live() || sprite->sorting() == "Effects") continue;
    if (!sprite->bounds().Contains(point)) continue;
    there.emplace_back(DrawingRank(sprite->object()), sprite);
  }
  std::ranges::sort(there, std::greater(), [](const auto& each) { return each.first; });
  for (const auto& [_, sprite] : there) {
    const float solid = sprite->colour().a * sprite->tint().a * AlphaUnder(*sprite, point);
    if (solid >= kSolid) return sprite->object();
  }
  return nullptr;
}

}  // namespace Tavimor
