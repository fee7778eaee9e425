#include "Game/Scripts/DentistCabinet/Tasks/StepGuide.h"

namespace Dravellis::DentistCabinet {

void StepGuide::OnFrame() {
  const auto [thing, place] = _step->isActive() ? _step->NextMove() : ChildsMove{};
  _way->SetTo(place);
  if (thing.life() == _asked.life()) return;
  _asked = thing;
  if (!thing) return StopShowPrompt();
  StartShowPrompt(place ? _way->Get<Tavimor::ParametersPrompt>() : _tap, thing, thing->position());
}

}  // namespace Dravellis::DentistCabinet
