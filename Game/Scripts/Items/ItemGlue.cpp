#include "Game/Scripts/Items/ItemGlue.h"

namespace Tavimor {

void ActivateDropSlotOnEnable::OnEnabled() {
  _dropSlot->object().SetActive(true);
  _dropSlot->SetEnabled(true);
}

void MoveOnEnable::OnEnabled() {
  MoveTo(transform(), _targetPoint->position(), _duration).Delay(_delayMove);
}

void FringeDrag::OnEnabled() {
  Hear(_drag->OnDragged, {this, &FringeDrag::CheckBorders});
  Hear(Fingers::Lifted(), {this, &FringeDrag::LetGo});
}

void FringeDrag::CheckBorders() {
  constexpr float kBack = 2;
  const Vec3 place = _drag->transform().position();
  Vec3 back{0};
  if (_leftBorder && place.x < _leftBorder->position().x) back.x = kBack;
  if (_rightBorder && place.x > _rightBorder->position().x) back.x = -kBack;
  if (_downBorder && place.y < _downBorder->position().y) back.y = kBack;
  if (_upBorder && place.y > _upBorder->position().y) back.y = -kBack;
  if (back == Vec3(0)) return;

  _drag->transform().SetPosition(WithZ(place + back));
  _drag->SetEnabled(false);
  _dropped = true;
}

// The drag itself doesn't hear of the release, since it was switched off.
void FringeDrag::LetGo() {
  if (!std::exchange(_dropped, false) || !_drag) return;
  _drag->SetEnabled(true);
  _drag->OnEndTouched();
}

}  // namespace Tavimor
