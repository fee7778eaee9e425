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
    if (_saver->hasHealed()) SayInstead("praise-3");
    PointAt(*_wayBack, Vec3(0));
  }
}

// One that hasn't been healed on this outing, so that the hand comes to them all.
Ref<Ambulance::ButtonProblem> PlaceGuide::NextSpot() const {
  auto spots = _saver->spots();
  std::erase_if(
      spots, [this](const auto& spot) { return _saver->place().HasHealed(spot->TargetScene()); });
  return Extensions::RandomOne(spots.empty() ? _saver->spots() : spots);
}

void PlaceGuide::PointAt(const Transform& thing, Vec3 offset) {
  StartShowPrompt(Get<ParametersPrompt>(), nullptr, thing.position() + offset);
}

}  // namespace Tavimor::AmbulanceGeneral
