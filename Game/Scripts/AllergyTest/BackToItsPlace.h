#pragma once

#include "Game/Scripts/DraggDropSystem/DragIndex.h"

namespace Tavimor::AlergyTest {

// For a DragIndex that a quick child can take while it still comes in. After a miss that flies back
// to where it was taken; this sends it on to where it belongs.
class BackToItsPlace : public Component {
  SCENE(BackToItsPlace, Component, _place)

 protected:
  void OnStarted() override;

 private:
  void GoOn();

  Ref<Transform> _place;  // beside it, on the same parent; none: where it lay at first
  Vec3 _home{0};          // from its parent
  Tween _move;
};

}  // namespace Tavimor::AlergyTest
