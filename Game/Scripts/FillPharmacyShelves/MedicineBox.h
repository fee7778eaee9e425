#pragma once

#include "Game/Scripts/CharacterAnimatorController.h"
#include "Game/Scripts/DraggDropSystem/DragIndex.h"
#include "Game/Scripts/DraggDropSystem/DropSlotIndex.h"

namespace FillPharmacyShelves {

// A delivery of medicines. It offers them one at a time, and leaves when all are on the shelves.
class MedicineBox : public Component, public Tavimor::IHavePrompt {
  SCENE(MedicineBox, Component, _dropSlots, _itemsInBox, _pointShowItem, _startPoint, _finalPoint,
        _durationMove)

 public:
  static inline Event<> NextMedicineBox;  // one is empty

  void EnableMedicineBox();

 private:
  void OnStarted() override;
  void ShowNextItem();
  void ItemDelivered();

  std::vector<Ref<DragDropSystem::DropSlotIndex>> _dropSlots;
  std::vector<Ref<DragDropSystem::DragIndex>> _itemsInBox;  // untouchable until they are offered
  Ref<Transform> _pointShowItem;
  Ref<Transform> _startPoint, _finalPoint;  // where it stands; where it goes
  float _durationMove = 1;
  int _index = 0;      // the next to be offered
  int _countItem = 0;  // not on the shelves yet
};

// Brings one box after another, and the gift after the last.
class MedicineBoxController : public Component {
  SCENE(MedicineBoxController, Component, _medicineBoxes, _pharmacist)

 private:
  void OnEnabled() override;
  void OnStarted() override { BringBox(); }
  void NextBoxActivate();
  void BringBox();

  std::vector<Ref<MedicineBox>> _medicineBoxes;
  Ref<Tavimor::CharacterAnimatorController> _pharmacist;  // rejoices over the full shelves
  size_t _indexCurrentMedicineBox = 0;
};

}  // namespace FillPharmacyShelves
