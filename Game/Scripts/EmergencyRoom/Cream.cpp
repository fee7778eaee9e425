#include "Game/Scripts/EmergencyRoom/Cream.h"

#include "Game/Scripts/Items/Offer.h"
#include "Game/Scripts/SayInstead.h"

namespace Tavimor::EmergencyRoom::Abrasion {

// --- CreamPanelTampon ---

void CreamPanelTampon::EnableAction(bool flag) {
  Item::EnableAction(flag);
  if (!flag) return StopShowPrompt();
  _dropSlotTampon->object().SetActive(true);
  Offer(MoveTo(transform(), _pointOnTable->position(), 1).Eased(Ease::OutBack, 0.5f), *_dragIndex,
        {this, &CreamPanelTampon::Offered});
}

void CreamPanelTampon::Offered() {
  Get<Collider>()->SetEnabled(true);
  _dragIndex->OnDelivered += {this, &Item::Action};
  StartPrompt(*this);
}

void CreamPanelTampon::Action() {
  Item::Action();
  ItemEndedWork();
}

// --- OpenItem ---

void OpenItem::EnableAction(bool flag) {
  if (flag) SayInstead(_speakerNameClip);
  PromptItem::EnableAction(flag);
}

void OpenItem::OnPointerUp(PointerEvent&) {
  if (!_isEnabled) return;
  if (_needClicks == 3) Item::Action();
  AudioController::PlaySound("Click");
  --_needClicks;
  _animator->SetTrigger("Tap");
  OpenClick();
  if (_needClicks >= 0 || !_isEnabled) return;
  Action();
  SetEnabled(false);
}

void OpenItem::Action() {
  _isEnabled = false;
  PromptItem::Action();
  StartRoutine(FallOff());
}

Routine OpenItem::FallOff() {
  _animator->SetTrigger("Open");
  AudioController::PlaySound("Drop");
  co_yield Seconds(2);
  Get<Collider>()->SetEnabled(false);  // a finger there means the open tube
  StopShowPrompt();
  ItemEndedWork();
}

// --- CreamTube ---

void CreamTube::OnStarted() {
  Item::OnStarted();
  SetEnabled(_isEnabled);
  _animator->AddCall(_closeTubeClip, {_eventTime, "Action", nullptr});
}

void CreamTube::OnPointerClick(PointerEvent&) {
  if (!_isEnabled) return;
  AudioController::PlaySound("Click");
  Item::Action();
  _animator->SetTrigger("CreamTap");
  if (--_needClicks > 0) return;
  _isEnabled = false;
  StopShowPrompt();
  _animator->SetTrigger("CloseTube");
  AudioController::PlaySound("PressOutCream");
}

void CreamTube::Action() {
  Item::Action();
  ItemEndedWork();
}

// --- CreamButton ---

void CreamButton::OnPointerClick(PointerEvent&) {
  if (std::exchange(_isEnabled, false)) Action();
}

void CreamButton::Action() {
  AudioController::PlaySound("Click");
  PromptItem::Action();
  ItemEndedWork();
}

}  // namespace Tavimor::EmergencyRoom::Abrasion

namespace Tavimor::EmergencyRoom {

// --- LidCreamOpenClick ---

void LidCreamOpenClick::OnEnabled() {
  Hear(Get<Abrasion::OpenItem>()->OpenClick, {this, &LidCreamOpenClick::OpenChangePosition});
}

void LidCreamOpenClick::OpenChangePosition() {
  MoveTo(transform(), WithZ(Vec2(transform().position()) + _stepOpen), 0.5f);
}

// --- ProgressBarOpenCream ---

void ProgressBarOpenCream::OnEnabled() {
  _lidInput = _lid->Get<DragDropSystem::InputInformation>();
  _creamTubeInput = _creamTube->Get<DragDropSystem::InputInformation>();
  Hear(_lidInput->OnEndTouched, {this, &ProgressBarOpenCream::SetValue});
  Hear(_creamTube->OnItemActivated, {this, &ProgressBarOpenCream::FollowCreamTube});
  Hear(_lid->OnEnableNextItem, {this, &ProgressBarOpenCream::StopFolowCreamTube});
  _stepProgress = 0.6f / static_cast<float>(_lid->NeedClicks() + _creamTube->NeedClicks() + 1);
}

void ProgressBarOpenCream::SetValue() {
  _slider->SetHiddenBottom(_slider->hiddenBottom() - _stepProgress);
}

void ProgressBarOpenCream::FollowCreamTube() {
  Hear(_creamTubeInput->OnEndTouched, {this, &ProgressBarOpenCream::SetValue});
}

void ProgressBarOpenCream::StopFolowCreamTube() {
  _lidInput->OnEndTouched -= {this, &ProgressBarOpenCream::SetValue};
}

}  // namespace Tavimor::EmergencyRoom
