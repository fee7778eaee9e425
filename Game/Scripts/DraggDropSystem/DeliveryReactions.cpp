#include "Game/Scripts/DraggDropSystem/DeliveryReactions.h"

#include "Game/Scripts/Effects/Pulse.h"
#include "Game/Scripts/Effects/SwitchOff.h"

namespace DragDropSystem {

void ShakeOnDelivered::OnEnabled() {
  if (_dragIndex) Hear(_dragIndex->OnDelivered, {this, &ShakeOnDelivered::Shake});
}

void ShakeOnDelivered::Shake() { PunchPosition(transform(), _stenght, _duration, _vibrato); }

void SetScaleAfterDelivered::OnEnabled() {
  if (_drag) Hear(_drag->OnDelivered, {this, &SetScaleAfterDelivered::SetScale});
}

void SetScaleAfterDelivered::SetScale() {
  transform().SetLocalScale(_scaleAfterDelivered);
  SetEnabled(false);
}

void ScaleAfterDelivered::OnStarted() {
  if (!_dragItem) _dragItem = Get<DragIndex>();
  Hear(_dragItem->OnDelivered, {this, &ScaleAfterDelivered::Scale});
  _startScale = transform().localScale();
}

void ScaleAfterDelivered::Scale() {
  Tavimor::Pulse(transform(), _startScale, _forceScale, _duration, 2).Eased(Ease::InOutBack, 1.0f);
}

void MoveWhenItemEndedWork::OnEnabled() {
  if (_targetItem) Hear(_targetItem->OnEnableNextItem, {this, &MoveWhenItemEndedWork::Move});
}

void MoveWhenItemEndedWork::Move() {
  const Tween way = MoveTo(transform(), _pointToMove->position(), _duration).Delay(_delay);
  if (_disableAfterMove) way.OnDone(Tavimor::SwitchOff(*this));
}

void ActivateGravityOnDelivered::OnTouchBegan(Collider& other) {
  if (auto body = other.Get<Body>()) body->SetKinematic(false);
}

}  // namespace DragDropSystem
