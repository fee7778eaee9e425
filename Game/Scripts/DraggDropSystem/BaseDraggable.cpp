#include "Game/Scripts/DraggDropSystem/BaseDraggable.h"

#include "audio/AudioController.h"

namespace DragDropSystem {

// --- BaseDraggable ---

void BaseDraggable::OnPointerDown(PointerEvent&) {
  for (const std::string& sound : {_soundOnTouch, _ownSound}) {
    if (!sound.empty()) AudioController::PlaySound(sound);
  }
  _pointerOnObject = true;
  OnTouched();
  if (_pointerOnObject) SetOrderOnDrag(true);
}

void BaseDraggable::OnDrag(PointerEvent& event) {
  if (!_pointerOnObject) return;
  FollowFinger(transform(), event, _offsetOnDrag);
  OnDragged();
}

void BaseDraggable::OnPointerUp(PointerEvent&) {
  // Not once the room has taken it out of the child's hand.
  if (_pointerOnObject && !_soundOnRelease.empty()) AudioController::PlaySound(_soundOnRelease);
  OnEndTouched();
  Release();
}

void BaseDraggable::Release() {
  if (std::exchange(_pointerOnObject, false)) SetOrderOnDrag(false);
}

// --- SimpleDrag ---

void SimpleDrag::OnEnabled() {
  if (!_spriteRenderer) _spriteRenderer = Get<SpriteRenderer>();
  if (_spriteRenderer) _sortingOrderDefault = _spriteRenderer->order();
  if (_sortingGroup) _sortingOrderDefault = _sortingGroup->order();
}

void SimpleDrag::SetOrderOnDrag(bool isHeld) {
  const int order = isHeld ? _sortingOrderOndrag : _sortingOrderDefault;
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
  SetOrderOnDrag(true);
}

void DragHorizontal::OnDrag(PointerEvent& event) {
  if (!_pointerOnObject) return;
  const Vec3 place = transform().position();
  WithinReach::Follow(transform(), event, Vec3(event.world().x, place.y, place.z),
                      WithinReach::Slides::Sideways);
}

void DragHorizontal::SetOrderOnDrag(bool isHeld) {
  const int order = isHeld ? _sortinOrderOndrag : _sortingOrderDefault;
  if (_spriteRenderer) _spriteRenderer->SetOrder(order);
}

}  // namespace DragDropSystem
