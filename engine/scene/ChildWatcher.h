#pragma once

#include "engine/scene/SceneObject.h"

namespace engine {

// Tells, once and late in the frame, that a child of its object has come, gone or changed its place
// among the others since it started.
class ChildWatcher : public Component {
  SCENE(ChildWatcher, Component, OnChildrenChanged)

 public:
  Event<> OnChildrenChanged;

 protected:
  void OnStarted() override { _known = Children(); }
  void OnLateFrame() override;

 private:
  std::vector<LifeRef> Children() const;

  std::vector<LifeRef> _known;
};

}  // namespace engine
