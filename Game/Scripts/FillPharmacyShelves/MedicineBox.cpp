#include "Game/Scripts/FillPharmacyShelves/MedicineBox.h"

#include "Game/Scripts/Effects/SwitchOff.h"
#include "Game/Scripts/Gifts.h"
#include "Game/Scripts/ShowJoy.h"

namespace FillPharmacyShelves {

// --- MedicineBox ---

void MedicineBox::OnStarted() {
  _countItem = static_cast<int>(_itemsInBox.size());
  for (const auto& slot : _dropSlots) slot->ItemDelivered += {this, &MedicineBox::ItemDelivered};
}

void MedicineBox::EnableMedicineBox() {
  MoveTo(transform(), _startPoint->position(), _durationMove)
      .Eased(Ease::InOutBack, 1)
      .OnDone({this, &MedicineBox::ShowNextItem});
}

void MedicineBox::ShowNextItem() {
  DragDropSystem::DragIndex& item = *_itemsInBox.at(_index++);
  item.object().SetLayer(0);
  ScaleTo(item.transform(), item.transform().localScale().x + 0.5f, 0.4f);
  const Tween rise = MoveTo(item.transform(), _pointShowItem->position(), 0.5f);
  // Let go, it flies back to where it was picked up, which must not be in the box.
  item.OnTouched += {this, [rise] { rise.Complete(); }};
  StartPrompt(item, Get<Tavimor::ParametersPrompt>());
}

void MedicineBox::ItemDelivered() {
  if (--_countItem > 0) return ShowNextItem();
  NextMedicineBox();
  StopShowPrompt();
  MoveTo(transform(), _finalPoint->position(), _durationMove).OnDone(Tavimor::SwitchOff(*this));
}

// --- MedicineBoxController ---

void MedicineBoxController::OnEnabled() {
  Hear(MedicineBox::NextMedicineBox, {this, &MedicineBoxController::NextBoxActivate});
}

void MedicineBoxController::NextBoxActivate() {
  if (++_indexCurrentMedicineBox < _medicineBoxes.size()) return BringBox();
  Tavimor::SwitchSceneAfterGift::SwitchSceneWithGift();
  Tavimor::ShowJoy(*_pharmacist, Tavimor::AnimatorParameters::Joi);
}

void MedicineBoxController::BringBox() {
  MedicineBox& box = *_medicineBoxes.at(_indexCurrentMedicineBox);
  box.object().SetActive(true);
  box.EnableMedicineBox();
}

}  // namespace FillPharmacyShelves
