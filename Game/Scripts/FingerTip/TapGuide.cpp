#include "Game/Scripts/FingerTip/TapGuide.h"

namespace Tavimor::Prompt {

bool TapGuide::IsReady() {
  const auto things = FindAllInScenes<IToBeTapped>();
  const auto next =
      std::ranges::find_if(things, [](const auto& thing) { return thing->IsToBeTapped(); });
  if (next == things.end()) return false;
  _thing = dynamic_cast<Component&>(**next).transform();
  transform().SetPosition(_thing->position());
  return true;
}

void TapGuide::OnFrame() {
  if (_thing) transform().SetPosition(_thing->position());
  const bool asks = !Fingers::AtPlay();
  if (std::exchange(_asks, asks) == asks) return;
  asks ? StartPrompt(*this) : StopShowPrompt();
}

void TapGuide::OnDisabled() {
  _asks = false;
  StopShowPrompt();
}

}  // namespace Tavimor::Prompt
