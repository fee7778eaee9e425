#include "Game/Scripts/AllergyTest/PipetteBase.h"

#include "Game/Scripts/AllergyTest/Allergens.h"
#include "Game/Scripts/Effects/PlayAt.h"

namespace Tavimor::AlergyTest {

Routine PipetteBase::Squeeze(Vec3 point) {
  _drag->SetEnabled(false);
  MoveTo(transform(), point, 0.1f);
  co_yield Seconds(0.3f);
  _animator->SetBool(_animationName, true);
  co_yield Seconds(1);
  PlayAt(*_stars, transform().position() - Vec3(0, 2, 0));
  _animator->SetBool(_animationName, false);
  MoveTo(transform(), Vec3(0, 10, 0), 0.5f);
  co_yield Seconds(1);
}

}  // namespace Tavimor::AlergyTest
