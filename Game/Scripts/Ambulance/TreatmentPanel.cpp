#include "Game/Scripts/Ambulance/TreatmentPanel.h"

namespace Tavimor::Ambulance {

Tween TreatmentPanel::Show() {
  transform().SetLocalScale({0.001f, 0.001f, 1});
  transform().SetPosition(_showPoint->position());
  return ScaleTo(transform(), 1, 0.5f);
}

Tween TreatmentPanel::Hide() {
  After(RealSeconds(0.2f), {this, [this] { transform().SetPosition(_hidePoint->position()); }});
  return ScaleTo(transform(), 0, 0.5f);
}

void TreatmentPanel::StartActivateItems() { ActivateItem(0); }

void TreatmentPanel::ActivateItem(size_t index) {
  LeaveItem();
  _indexCurrentItem = index;
  if (index >= _itemsPanel.size()) return PanelEndWorks();
  _currentItem = _itemsPanel[index];
  _currentItem->OnEnableNextItem +=
      {this, &TreatmentPanel::ActivateNextItem};  // it may end at once
  _currentItem->object().SetActive(true);
  _currentItem->EnableAction(true);
}

void TreatmentPanel::LeaveItem() {
  if (_currentItem) _currentItem->OnEnableNextItem -= {this, &TreatmentPanel::ActivateNextItem};
  _currentItem = nullptr;
}

}  // namespace Tavimor::Ambulance
