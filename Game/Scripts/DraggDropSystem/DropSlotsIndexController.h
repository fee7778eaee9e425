#pragma once

#include "Game/Scripts/DraggDropSystem/DropSlotIndex.h"

namespace DragDropSystem {

// "Put everything in its place": counts the slots that still wait for their thing, and lets the
// finger point at one thing after another.
class DropSlotsIndexController : public Component {
  SCENE(DropSlotsIndexController, Component, _dropSlots, _dragItems, _moveItems, _taskVoice,
        AllItemDelivered)

 public:
  Event<> AllItemDelivered;

 protected:
  void OnStarted() override;
  void OnDisabled() override { _hints.Stop(); }

 private:
  void SayTask();
  void ItemDelivered();
  Routine ShowHints();

  std::vector<Ref<DropSlotIndex>> _dropSlots;
  std::vector<Ref<DragIndex>> _dragItems;     // in the order of the hints
  Ref<Tavimor::ParametersPrompt> _moveItems;  // how the finger shows them
  std::string _taskVoice;  // what is said after "Let's get everything ready", if anything
  RoutineHandle _hints;
  int _amountSlots = 0;  // still empty
};

}  // namespace DragDropSystem
