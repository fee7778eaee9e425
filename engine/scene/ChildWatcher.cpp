#include "engine/scene/ChildWatcher.h"

namespace engine {

std::vector<LifeRef> ChildWatcher::Children() const {
  std::vector<LifeRef> all;
  for (const SceneObject* child : object().children()) all.push_back(child->life());
  return all;
}

void ChildWatcher::OnLateFrame() {
  auto now = Children();
  if (now == _known) return;
  _known = std::move(now);
  OnChildrenChanged();
}

}  // namespace engine
