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
    if (const auto next = NextSpot()) PointAt(next->transform(), kBelly);
  } else {
    if (!_saver->healed().empty()) SayInstead("praise-3");
    PointAt(*_wayBack, Vec3(0));
  }
}

// The one after the spot that was healed last, so that the hand comes to them all.
Ref<Ambulance::ButtonProblem> PlaceGuide::NextSpot() const {
  const auto &spots = _saver->spots(), &healed = _saver->healed();
  if (healed.empty()) return Extensions::RandomOne(spots);
  const auto next = std::ranges::find(spots, healed.back()) + 1;
  return next == spots.end() ? spots.front() : *next;
}

void PlaceGuide::PointAt(const Transform& thing, Vec3 offset) {
  StartShowPrompt(Get<ParametersPrompt>(), nullptr, thing.position() + offset);
}

}  // namespace Tavimor::AmbulanceGeneral
