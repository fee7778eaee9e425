#include "Game/Scripts/DraggDropSystem/Takers.h"

namespace DragDropSystem {

// --- DropSlotPoints ---

void DropSlotPoints::OnTouchBegan(Collider& other) {
  if (auto item = other.Get<IDraggableObject>()) SetItemOnSlot(*item);
}

void DropSlotPoints::SetItemOnSlot(IDraggableObject& item) {
  if (_indexCurrentPoint >= _points.size()) return;
  item.SetPositionSlot(_points[_indexCurrentPoint]->position());
  ItemDelivered();
  if (++_indexCurrentPoint < _points.size()) return;
  AllItemDelivered();
  SetEnabled(false);
}

// --- Taker ---

void Taker::OnStarted() {
  if (!_pointTakedItem) _pointTakedItem = transform();
  if (!_spriteRenderer) _spriteRenderer = Get<SpriteRenderer>();
  if (!_spriteRenderer) return LogError("Instance Sprite renderer in Taker");
  _sortingOrder = _spriteRenderer->order();
}

void Taker::OnTouchBegan(Collider& other) {
  if (!_canTake) return;
  const auto thing = other.Get<ICanBeTaken>();
  if (!thing) return;
  thing->Taken(*_pointTakedItem, 0.05f);
  _canTake = false;
  _currentItem = thing;
}

}  // namespace DragDropSystem
