#pragma once

#include "Game/Scripts/DraggDropSystem/DragIndex.h"
#include "engine/drawing/Effects.h"

namespace Tavimor::AlergyTest {

// What the pipettes of the allergy test share: they are dragged to a slot and squeeze a drop there.
class PipetteBase : public Component {
  SCENE(PipetteBase, Component, _drag, _animator, _animationName, _stars)

 public:
  DragDropSystem::DragIndex& Drag() const { return *_drag; }

 protected:
  // Goes to the point, squeezes, and flies out of sight; it takes 2.3 seconds.
  Routine Squeeze(Vec3 point);

  Ref<DragDropSystem::DragIndex> _drag;

 private:
  Ref<Animator> _animator;
  std::string _animationName;  // its bool
  Ref<Particles> _stars;
};

}  // namespace Tavimor::AlergyTest
