#include "Game/Scripts/Ambulance/Items/CarriedItem.h"

#include "Game/Scripts/SayInstead.h"

namespace Tavimor::Ambulance {

void CarriedItem::EnableAction(bool flag) {
  PromptItem::EnableAction(flag);
  if (!flag) return StopShowPrompt();
  _drag->SetEnabled(true);
  SayInstead(Voice());
}

void CarriedItem::OnPointerUp(PointerEvent&) {
  if (!std::exchange(_isEnabled, false)) return;
  _drag->SetEnabled(false);
  StopShowPrompt();
  StartRoutine(Work());
}

}  // namespace Tavimor::Ambulance
