#include "Game/Scripts/DraggDropSystem/DropSlotsIndexController.h"

#include "audio/AudioController.h"
#include "core/Runtime/Services/AnalyticsManager.h"

namespace DragDropSystem {

void DropSlotsIndexController::OnStarted() {
  AudioController::PlayVoice("qm_hosp-123");
  for (const auto& slot : _dropSlots) {
    slot->ItemDelivered += {this, &DropSlotsIndexController::ItemDelivered};
  }
  _amountSlots = static_cast<int>(_dropSlots.size());
  _hints = StartRoutine(ShowHints());
}

void DropSlotsIndexController::ItemDelivered() {
  --_amountSlots;
  if (Scene::Active().name() == "CutSceneEmergencyRoomSplinter") {
    const int filled = static_cast<int>(_dropSlots.size()) - _amountSlots;
    JXT::AnalyticsManager::Log(JXT::AnalyticsEvents::LogScreen, Join("PutItem_", filled));
  }
  _hints.Stop();
  if (_amountSlots <= 0) return AllItemDelivered();
  _hints = StartRoutine(ShowHints());
}

Routine DropSlotsIndexController::ShowHints() {
  for (const Ref<DragIndex>& item : _dragItems) {
    if (!item) continue;
    if (!item->IsDelivered()) item->StartPromptHelper(_moveItems);
    co_yield Until([&item] { return !item || item->IsDelivered(); });
  }
  Log("All help sequences completed.");
}

}  // namespace DragDropSystem
