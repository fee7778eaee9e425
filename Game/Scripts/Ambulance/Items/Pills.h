#pragma once

#include "Game/Scripts/DraggDropSystem/DragIndex.h"
#include "Game/Scripts/DraggDropSystem/DropSlotIndex.h"
#include "Game/Scripts/Items/Item.h"

namespace Tavimor::Ambulance {

// It sparkles when its place takes it.
class Pill : public DragDropSystem::DragIndex {
  SCENE(Pill, DragIndex)

 public:
  void SetPositionSlot(Vec3 position) override;
};

// The step in which each pill of its shelf is put into its place; the hint shows one after another.
class PillsDelivered : public Item, public IHavePrompt {
  SCENE(PillsDelivered, Item, _dropSlots)

 public:
  void EnableAction(bool flag) override;

 protected:
  void OnStarted() override;

 private:
  void ShowNextPill();
  void PillHasCome();

  std::vector<Ref<DragDropSystem::DropSlotIndex>> _dropSlots;
  size_t _countSlots = 0;  // still empty
};

}  // namespace Tavimor::Ambulance
