#include "Game/Scripts/DraggDropSystem/DragToPlace.h"

namespace DragDropSystem {

DragToPlace::DragToPlace() {
  _offsetOnDrag = 1;
  _soundOnTouch = "Click";
  _soundOnRelease = "Drop";
}

void DragToPlace::OnPointerDown(PointerEvent& event) {
  SimpleDrag::OnPointerDown(event);
  if (_pointerOnObject) _place->SetActive(true);
}

void DragToPlace::OnPointerUp(PointerEvent& event) {
  SimpleDrag::OnPointerUp(event);
  FlyToPlace();
}

void DragToPlace::OnTouchBegan(Collider& other) {
  if (_pointerOnObject && &other.object() == _place.get()) FlyToPlace();
}

void DragToPlace::OnDisabled() {
  SimpleDrag::OnDisabled();
  if (_place) _place->SetActive(false);
}

void DragToPlace::FlyToPlace() {
  if (!enabled()) return;
  SetEnabled(false);
  OnTaken();
  const Action<> arrived{this, [this] { OnPlaced(); }};
  MoveTo(transform(), _place->transform().position(), _duration).OnDone(arrived);
}

}  // namespace DragDropSystem
