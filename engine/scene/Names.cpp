#include "engine/scene/Names.h"

namespace engine {
namespace {

using NameFits = std::function<bool(SceneObject&)>;

// Where the path leads if its first name is this object's.
SceneObject* FollowPath(SceneObject& from, std::string_view path, const NameFits& fits) {
  const size_t slash = path.find('/');
  if (from.destroyed() || from.name() != path.substr(0, slash)) return nullptr;
  if (slash == std::string_view::npos) return !fits || fits(from) ? &from : nullptr;

  const std::string_view rest = path.substr(slash + 1);
  if (from.Get<OwnNames>()) return FindNamed(from.children(), rest, fits);
  for (SceneObject* child : from.children()) {
    if (SceneObject* found = FollowPath(*child, rest, fits)) return found;
  }
  return nullptr;
}

}  // namespace

SceneObject* FindNamed(const std::vector<SceneObject*>& among, std::string_view path,
                       const NameFits& fits) {
  for (std::vector<SceneObject*> level = among; !level.empty();) {
    for (SceneObject* at : level) {
      if (SceneObject* found = FollowPath(*at, path, fits)) return found;
    }
    std::vector<SceneObject*> next;
    for (SceneObject* at : level) {
      const auto children = at->children();
      if (children.empty() || at->destroyed() || at->Get<OwnNames>()) continue;
      next.insert(next.end(), children.begin(), children.end());
    }
    level = std::move(next);
  }
  return nullptr;
}

}  // namespace engine
