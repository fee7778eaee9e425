#include "engine/scene/Names.h"

namespace engine {
namespace {

using NameFits = std::function<bool(SceneObject&)>;

// With all that is below it.
bool IsSkipped(const SceneObject& object, Inactive inactive) {
  return object.destroyed() || (inactive == Inactive::Skip && !object.activeInScene());
}

// Where the path leads if its first name is this object's.
SceneObject* FollowPath(SceneObject& from, std::string_view path, Inactive inactive,
                        const NameFits& fits) {
  const size_t slash = path.find('/');
  if (from.name() != path.substr(0, slash) || IsSkipped(from, inactive)) return nullptr;
  if (slash == std::string_view::npos) return !fits || fits(from) ? &from : nullptr;

  const std::string_view rest = path.substr(slash + 1);
  if (from.Get<OwnNames>()) return FindNamed(from.children(), rest, inactive, fits);
  for (SceneObject* child : from.children()) {
    if (SceneObject* found = FollowPath(*child, rest, inactive, fits)) return found;
  }
  return nullptr;
}

}  // namespace

template <>
Ref<OwnNames> SceneObject::Get() const {
  for (const auto& component : _components) {
    const Component& each = *component;
    if (component->_destroyed || typeid(each) != typeid(OwnNames)) continue;
    return static_cast<OwnNames*>(component.get());
  }
  return nullptr;
}

SceneObject* FindNamed(const std::vector<SceneObject*>& among, std::string_view path,
                       Inactive inactive, const NameFits& fits) {
  for (std::vector<SceneObject*> level = among; !level.empty();) {
    for (SceneObject* at : level) {
      if (SceneObject* found = FollowPath(*at, path, inactive, fits)) return found;
    }
    std::vector<SceneObject*> next;
    for (SceneObject* at : level) {
      if (at->childCount() == 0 || IsSkipped(*at, inactive) || at->Get<OwnNames>()) continue;
      const auto children = at->children();
      next.insert(next.end(), children.begin(), children.end());
    }
    level = std::move(next);
  }
  return nullptr;
}

}  // namespace engine
