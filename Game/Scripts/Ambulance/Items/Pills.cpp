#include "Game/Scripts/Ambulance/Items/Pills.h"

#include "Game/Scripts/SayInstead.h"

namespace Tavimor::Ambulance {

void Pill::SetPositionSlot(Vec3 position) {
  DragIndex::SetPositionSlot(position);
  if (const auto sparkle = GetInChildren<Particles>(Inactive::Include)) {
    sparkle->object().SetActive(true);
    sparkle->Play();
  }
}

void PillsDelivered::OnStarted() {
  Item::OnStarted();
  _countSlots = _dropSlots.size();
  for (const auto& slot : _dropSlots) slot->ItemDelivered += {this, &PillsDelivered::PillHasCome};
}

void PillsDelivered::EnableAction(bool flag) {
  Item::EnableAction(flag);
  if (!flag) return StopShowPrompt();
  SayInstead("qm_hosp-35");
  ShowNextPill();
}

void PillsDelivered::ShowNextPill() {
  for (const auto& pill : transform().parent()->GetAllInChildren<Pill>()) {
    if (pill->IsDelivered()) continue;
    StartShowPrompt(Get<ParametersPrompt>(), pill->transform(), pill->transform().position());
    return;
  }
}

void PillsDelivered::PillHasCome() {
  StopShowPrompt();
  --_countSlots == 0 ? ItemEndedWork() : ShowNextPill();
}

}  // namespace Tavimor::Ambulance
