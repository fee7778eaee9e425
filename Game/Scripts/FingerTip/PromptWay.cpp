#include "Game/Scripts/FingerTip/PromptWay.h"

namespace Tavimor::Prompt {

Routine PromptWay::Lead(Ref<Transform> finger, Vec3 thing) const {
  // As in the animation: the finger presses, moves, lets go and fades.
  constexpr float kSetsOff = 0.4f, kArrives = 1.5f, kLength = 2;
  for (float time = 0; _to; time += Time::Delta()) {
    const float share = (std::fmod(time, kLength) - kSetsOff) / (kArrives - kSetsOff);
    finger->SetPosition(Lerp(_from ? _from->position() : thing, _to->position(), share));
    co_yield NextFrame();
  }
}

}  // namespace Tavimor::Prompt
