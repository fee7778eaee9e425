#include "Game/Scripts/DraggDropSystem/DropSlotsIndexController.h"

#include "audio/AudioController.h"

namespace DragDropSystem {

void DropSlotsIndexController::OnStarted() {
  AudioController::PlayVoice("qm_hosp-123").OnComplete({this, &DropSlotsIndexController::SayTask});
  for (const auto& slot : _dropSlots) {
    slot->ItemDelivered += {this, &DropSlotsIndexController::ItemDelivered};
  }
  for (const auto& item : _dragItems) {
    if (item && !std::ranges::count(_dropSlots, item->Index(), &DropSlotIndex::Index)) {
      LogError(item->Describe(), ": no slot has its index, ", item->Index());
    }
  }
  _amountSlots = static_cast<int>(_dropSlots.size());
  _hints = StartRoutine(ShowHints());
}

void DropSlotsIndexController::SayTask() {
  if (!_taskVoice.empty() && _amountSlots > 0) AudioController::PlayVoice(_taskVoice);
}

void DropSlotsIndexController::ItemDelivered() {
  --_amountSlots;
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
