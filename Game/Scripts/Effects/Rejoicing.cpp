#include "Game/Scripts/Effects/Rejoicing.h"

#include "Game/Scripts/Effects/PlayAt.h"
#include "Game/Scripts/Effects/Squash.h"

namespace Tavimor {

Routine Rejoicing::Leap() {
  constexpr int kLeaps = 3;
  KillTweens(transform());
  for (int leap = 0; leap < kLeaps; ++leap) {
    if (_stars) PlayAt(*_stars, transform().position());
    co_yield Squash(transform(), _rest, _height);
  }
}

}  // namespace Tavimor
