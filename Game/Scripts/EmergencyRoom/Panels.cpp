#include "Game/Scripts/EmergencyRoom/Panels.h"

#include "Game/Scripts/Effects/Fade.h"

namespace Tavimor::EmergencyRoom {

// --- PanelEmergencyRoom ---

void PanelEmergencyRoom::EnableAction(bool flag) {
  Item::EnableAction(flag);
  _dropSlotsIndexController->AllItemDelivered -= {this, &Item::Action};
  if (flag) _dropSlotsIndexController->AllItemDelivered += {this, &Item::Action};
}

void PanelEmergencyRoom::Action() {
  if (!_isEnabled) return;
  const auto closed = [this] {
    object().SetActive(false);
    ItemEndedWork();
  };
  FadeSprites(GetAllInChildren<SpriteRenderer>(), 0, 0.3f);
  ScaleTo(transform(), 0.2f, 0.3f).OnDone({this, closed});
}

// --- Panel ---

void Panel::EnableAction(bool flag) {
  if (_isOpened) {
    _isEnabled = flag;
    HidePanel();
  } else if (flag) {
    ShowPanel();
  }
}

void Panel::ShowPanel() {
  const auto shown = [this] {
    ItemEndedWork();  // first, so that the end of this turn doesn't close it again
    _isOpened = true;
  };
  ScaleTo(transform(), 1, _durationScale).OnDone({this, shown});
}

void Panel::HidePanel() {
  const auto hidden = [this] {
    object().SetActive(false);
    ItemEndedWork();
  };
  ScaleTo(transform(), _startValue, _durationScale).OnDone({this, hidden});
}

// --- MovePanel ---

void MovePanel::EnableAction(bool flag) {
  _isEnabled = flag;
  if (flag) _isOpened ? HidePanel() : ShowPanel();
}

void MovePanel::ShowPanel() {
  _isOpened = true;
  ScaleTo(transform(), 1, 0.3f).OnDone({this, &Item::ItemEndedWork});
}

void MovePanel::HidePanel() {
  const auto hidden = [this] {
    ItemEndedWork();
    object().SetActive(false);
  };
  FadeSprites(GetAllInChildren<SpriteRenderer>(), 0, 0.3f);
  ScaleTo(transform(), 0.3f, 0.3f).OnDone({this, hidden});
}

// --- ButtonSplinter ---

void ButtonSplinter::EnableAction(bool flag) {
  if (flag) StartPrompt(*this);
  Item::EnableAction(flag);
}

void ButtonSplinter::OnPointerClick(PointerEvent&) {
  if (std::exchange(_isUsed, true)) return;
  StopShowPrompt();
  ItemEndedWork();
  StartRoutine(GiveWay());
}

Routine ButtonSplinter::GiveWay() {
  co_yield Seconds(1);
  _patch->SetActive(true);
  object().SetActive(false);
  SetEnabled(false);
}

// --- CreamTubeLid ---

void CreamTubeLid::OnPointerDown(PointerEvent&) {
  if (--_numberLidTap >= 0) return;
  _lidIsOpened();
  SetEnabled(false);
  if (object().parent()) transform().SetParent(&object().root());
}

void CreamTubeLid::OnPointerClick(PointerEvent&) {
  ShakePosition(transform(), 0.5f, 0.5f, 2, true, 30);
}

}  // namespace Tavimor::EmergencyRoom
