#include "Game/Scripts/AllergyTest/BackToItsPlace.h"

namespace Tavimor::AlergyTest {

void BackToItsPlace::OnStarted() {
  _home = _place ? _place->localPosition() : transform().localPosition();
  const auto drag = Get<DragDropSystem::DragIndex>();
  drag->OnResetedPos += {this, &BackToItsPlace::GoOn};
  drag->OnTouched += {this, [this] { _move.Kill(); }};
}

void BackToItsPlace::GoOn() { _move = LocalMoveTo(transform(), _home, 0.3f); }

}  // namespace Tavimor::AlergyTest
