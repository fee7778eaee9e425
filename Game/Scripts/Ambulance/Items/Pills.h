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

// The step in which each pill is put into its place. Its hint ends with the first that arrives.
class PillsDelivered : public Item, public IHavePrompt {
  SCENE(PillsDelivered, Item, _dropSlots)

 public:
  void EnableAction(bool flag) override;

 protected:
  void OnStarted() override;

 private:
  void PillHasCome();

  std::vector<Ref<DragDropSystem::DropSlotIndex>> _dropSlots;
  size_t _countSlots = 0;  // still empty
};

}  // namespace Tavimor::Ambulance
