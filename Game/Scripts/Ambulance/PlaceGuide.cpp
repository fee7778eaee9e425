#include "Game/Scripts/Ambulance/PlaceGuide.h"

#include "Game/Scripts/Attention.h"
#include "Game/Scripts/Extensions/Extensions.h"
#include "Game/Scripts/SayInstead.h"

namespace Tavimor::AmbulanceGeneral {

Routine PlaceGuide::Lead() {
  constexpr Vec3 kBelly{0.1f, 0.8f, 0};  // of who waits on a spot
  co_yield RealSeconds(1);
  co_yield Until([] { return Attention::IsQuiet(0); });
  if (_saver->place().NeedsHelp()) {
    SayInstead("place-help");
    const auto waiting = Extensions::Except(_saver->spots(), _saver->healed());
    if (const auto next = Extensions::RandomOne(waiting)) PointAt(next->transform(), kBelly);
  } else {
    if (!_saver->healed().empty()) SayInstead("praise-3");
    PointAt(*_wayBack, Vec3(0));
  }
}

void PlaceGuide::PointAt(const Transform& thing, Vec3 offset) {
  StartShowPrompt(Get<ParametersPrompt>(), nullptr, thing.position() + offset);
}

}  // namespace Tavimor::AmbulanceGeneral
