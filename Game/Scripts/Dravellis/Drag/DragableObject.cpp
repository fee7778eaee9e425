#include "Game/Scripts/Dravellis/Drag/DragableObject.h"

namespace Dravellis {

namespace {
constexpr int kHeldOrder = 32000;
}

void DragableObject::OnPointerDown(PointerEvent& event) {
  if (!_isDragable || _isStartDraging || _isReturning) return;
  if (_group) {
    _sortingOrder = _group->order();
    _group->SetOrder(kHeldOrder);
  }
  _startRotation = transform().angles();
  _startPosition = transform().position();
  _offset = _startPosition - event.world();
  _isStartDraging = true;
}

void DragableObject::OnFrame() {
  if (!IsHeld()) return;
  transform().SetPosition(Camera::Main()->ScreenToWorld(Fingers::Position()) + _offset);
}

void DragableObject::OnPointerUp(PointerEvent&) {
  if (!IsHeld()) return;
  if (!_target || !_target->bounds().Contains(transform().position() - _offset)) return Return();
  LetGo();
  OnSuccesDragged();
}

void DragableObject::LetGo() {
  if (IsHeld() && _group) _group->SetOrder(_sortingOrder);
  _isStartDraging = false;
}

void DragableObject::SetDragable(bool active) {
  if (!active) LetGo();
  _isDragable = active;
}

void DragableObject::Return() {
  if (IsHeld() && _group) _group->SetOrder(_sortingOrder);
  _isReturning = true;
  const float seconds = Distance(Vec2(transform().position()), Vec2(_startPosition)) / _returnSpeed;
  TurnTo(transform(), _startRotation, seconds);
  MoveTo(transform(), _startPosition, seconds).OnDone({this, &DragableObject::HasReturned});
}

void DragableObject::HasReturned() {
  CallOnReturn();
  _isStartDraging = _isReturning = false;
}

}  // namespace Dravellis
