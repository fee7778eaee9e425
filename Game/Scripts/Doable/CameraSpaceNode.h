#pragma once

#include "Game/Scripts/Doable/TweenNodes.h"
#include "Game/Scripts/Dravellis/Camera/CameraSpace.h"

namespace Doable::Custom {

enum class CameraSpaceMoveType : uint8_t { Anchor, Offset, Both };

// Moves its object across the screen, by changing the `CameraSpacePosition` beside it.
class CameraSpaceNode : public DoableTweenNode {
  SCENE(CameraSpaceNode, DoableTweenNode, m_moveType, m_anchorAxis, m_anchor, m_offsetAxis,
        m_offset)

 public:
  void Do() override;

 private:
  Tween MoveAnchor(Dravellis::CameraSpacePosition& place);
  Tween MoveOffset(Dravellis::CameraSpacePosition& place);

  CameraSpaceMoveType m_moveType = CameraSpaceMoveType::Both;
  Axis m_anchorAxis = Axis::XY;
  Vec2 m_anchor{0};
  Axis m_offsetAxis = Axis::All;
  Vec3 m_offset{0};
};

}  // namespace Doable::Custom
