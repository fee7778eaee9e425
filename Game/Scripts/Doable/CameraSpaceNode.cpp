#include "Game/Scripts/Doable/CameraSpaceNode.h"

namespace Doable::Custom {

void CameraSpaceNode::Do() {
  auto& place = *Get<Dravellis::CameraSpacePosition>();
  if (m_moveType == CameraSpaceMoveType::Anchor) return Run(MoveAnchor(place));
  if (m_moveType == CameraSpaceMoveType::Offset) return Run(MoveOffset(place));
  Run(Sequence(this)
          .Then(tweenParams().Fill(MoveAnchor(place)))
          .With(tweenParams().Fill(MoveOffset(place))));
}

Tween CameraSpaceNode::MoveAnchor(Dravellis::CameraSpacePosition& place) {
  const Axis axis = m_anchorAxis == Axis::Z ? Axis::XY : m_anchorAxis;
  const auto get = [&place] { return WithZ(place.anchor); };
  const auto set = [&place, axis, get](Vec3 anchor) {
    place.anchor = Along(axis, anchor, get());
    place.Reposition();
  };
  return Change(place, get, set, WithZ(Target(place.anchor, m_anchor)), m_time);
}

Tween CameraSpaceNode::MoveOffset(Dravellis::CameraSpacePosition& place) {
  const auto get = [&place] { return place.offset; };
  const auto set = [&place, axis = m_offsetAxis](Vec3 offset) {
    place.offset = Along(axis, offset, place.offset);
    place.Reposition();
  };
  return Change(place, get, set, Target(place.offset, m_offset), m_time);
}

}  // namespace Doable::Custom
