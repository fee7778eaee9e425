#include "Game/Scripts/Extensions/Extensions.h"

namespace Extensions {

int GetNumberFromName(std::string_view name) {
  const size_t open = name.find('(');
  std::string text(open == std::string_view::npos ? name : name.substr(open + 1));
  std::erase(text, ')');
  return WholeTextAs<int>(JXT::Utils::Trimmed(text)).value_or(0);
}

void SetOrderInLayer(const SceneObject& object, int delta) {
  for (const auto& sprite : object.GetAllInChildren<SpriteRenderer>(Inactive::Include)) {
    sprite->SetOrder(sprite->order() + delta);
  }
}

bool IsVisible(const Transform& point) {
  const auto camera = Camera::Main();
  if (!camera) return false;
  const Vec2 place = camera->WorldToView(point.position());
  return place.x > 0 && place.x < 1 && place.y > 0 && place.y < 1;
}

bool IsFullyVisible(const SpriteRenderer& sprite, const Camera& camera) {
  const Box view = camera.view(), bounds = sprite.bounds();
  return bounds.min.x > view.min.x && bounds.min.y > view.min.y && bounds.max.x < view.max.x &&
         bounds.max.y < view.max.y;
}

}  // namespace Extensions
