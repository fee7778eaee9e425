#include "Game/Scripts/Ambulance/Items/Pills.h"

#include "audio/AudioController.h"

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
  AudioController::PlayVoice("qm_hosp-35");
  StartShowPrompt(Get<ParametersPrompt>(), transform().parent(), transform().position());
}

void PillsDelivered::PillHasCome() {
  StopShowPrompt();
  if (--_countSlots == 0) ItemEndedWork();
}

}  // namespace Tavimor::Ambulance
