#include "Game/Scripts/Effects/PulsationEffect.h"

#include "Game/Scripts/Effects/Squash.h"

namespace Tavimor {

void PulsationEffect::Pulsation() {
  _funTouchSequence.Complete();
  _funTouchSequence =
      Squash(transform(), _startScale, _jumpHeight).OnDone({this, [this] { OnCompleted(); }});
}

}  // namespace Tavimor
