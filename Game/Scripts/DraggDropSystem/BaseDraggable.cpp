#include "Game/Scripts/DraggDropSystem/BaseDraggable.h"

#include "Game/Scripts/Effects/TouchAnswers.h"
#include "audio/AudioController.h"

namespace DragDropSystem {

// --- BaseDraggable ---

void BaseDraggable::OnPointerDown(PointerEvent&) {
  for (const std::string& sound : {_soundOnTouch, _ownSound}) {
    if (!sound.empty()) AudioController::PlaySound(sound);
  }
  _pointerOnObject = true;
  OnTouched();
}

void BaseDraggable::OnDrag(PointerEvent& event) {
  if (!_pointerOnObject) return;
  FollowFinger(transform(), event, _offsetOnDrag);
  OnDragged();
}

void BaseDraggable::OnPointerUp(PointerEvent&) {
  if (!_soundOnRelease.empty()) AudioController::PlaySound(_soundOnRelease);
  OnEndTouched();
}

// --- SimpleDrag ---

void SimpleDrag::OnEnabled() {
  if (!_spriteRenderer) _spriteRenderer = Get<SpriteRenderer>();
  if (_spriteRenderer) _sortingOrderDefault = _spriteRenderer->order();
  if (_sortingGroup) _sortingOrderDefault = _sortingGroup->order();
}

void SimpleDrag::OnDisabled() {
  if (std::exchange(_pointerOnObject, false)) SetOrder(_sortingOrderDefault);
}

void SimpleDrag::OnPointerDown(PointerEvent& event) {
  BaseDraggable::OnPointerDown(event);
  if (_pointerOnObject) SetOrder(_sortingOrderOndrag);
}

void SimpleDrag::OnPointerUp(PointerEvent& event) {
  BaseDraggable::OnPointerUp(event);
  if (std::exchange(_pointerOnObject, false)) SetOrder(_sortingOrderDefault);
}

void SimpleDrag::SetOrder(int order) {
  if (_spriteRenderer) _spriteRenderer->SetOrder(order);
  if (_sortingGroup) _sortingGroup->SetOrder(order);
}

// --- DragHorizontal ---

void DragHorizontal::OnEnabled() {
  if (!_spriteRenderer) _spriteRenderer = Get<SpriteRenderer>();
  if (_spriteRenderer) _sortingOrderDefault = _spriteRenderer->order();
}

void DragHorizontal::OnPointerDown(PointerEvent&) {
  _pointerOnObject = true;
  if (_spriteRenderer) _spriteRenderer->SetOrder(_sortinOrderOndrag);
}

void DragHorizontal::OnDrag(PointerEvent& event) {
  if (!_pointerOnObject) return;
  Tavimor::TouchAnswers::Use();  // also if it is back where it was
  const Vec3 place = transform().position();
  WithinReach::Follow(transform(), event, Vec3(event.world().x, place.y, place.z),
                      WithinReach::Slides::Sideways);
}

void DragHorizontal::LetGo() {
  if (!std::exchange(_pointerOnObject, false)) return;
  if (_spriteRenderer) _spriteRenderer->SetOrder(_sortingOrderDefault);
}

}  // namespace DragDropSystem
