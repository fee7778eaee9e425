#include "Game/Scripts/DraggDropSystem/TouchReactions.h"

#include "Game/Scripts/Effects/Pulse.h"

namespace DragDropSystem {

// --- ResetPositionOnEndDrag ---

void ResetPositionOnEndDrag::OnEnabled() {
  if (_setPositionOnStart) _startPosition = transform().position();
}

void ResetPositionOnEndDrag::ResetPosition() {
  if (_isActive) FlyBack();
}

void ResetPositionOnEndDrag::ResetPosition(bool active) & {
  _isActive = active;
  FlyBack();
}

void ResetPositionOnEndDrag::FlyBack() {
  _tweenMove.Kill();
  _tweenMove = MoveTo(transform(), WithZ(_startPosition), _duration);
}

void DisableResetPositionOnEnterTrigger::OnTouchBegan(Collider& other) {
  if (auto reset = other.Get<ResetPositionOnEndDrag>()) reset->SetEnabled(false);
}

// --- ScalingOnDrag ---

void ScalingOnDrag::OnEnabled() {
  for (const auto& input : Inputs()) {
    if (!input) continue;
    Hear(input->OnTouched, {this, &ScalingOnDrag::Scaling});
    Hear(input->OnEndTouched, {this, &ScalingOnDrag::EndScaling});
  }
}

void ScalingOnDrag::OnStarted() {
  ShowVisualElements(false);
  _defaultScale = transform().localScale();
}

void ScalingOnDrag::Scaling() {
  _scale.Kill();
  _scale = Tavimor::Pulse(transform(), _defaultScale, _strangeScale, _durationScale);
  ShowVisualElements(true);
}

void ScalingOnDrag::EndScaling() {
  ShowVisualElements(false);
  _scale.Kill();
  ScaleTo(transform(), _defaultScale, 0.1f);
}

void ScalingOnDrag::ShowVisualElements(bool visible) {
  if (!_needHide) return;
  for (const auto& sprite : _visualElements) sprite->SetEnabled(visible);
}

// --- ShowOnDrag ---

void ShowOnDrag::OnEnabled() {
  if (!_inputInformation) return;
  Hear(_inputInformation->OnTouched, {this, &ShowOnDrag::Show});
  Hear(_inputInformation->OnEndTouched, {this, &ShowOnDrag::Hide});
}

// --- ZoomOnClick ---

void ZoomOnClick::OnPointerDown(PointerEvent&) {
  _tweenScale.Kill();
  const Vec2 larger = Vec2(transform().localScale()) + _scaleStrange;
  _tweenScale = ScaleTo(transform(), WithZ(larger), _duration);
}

void ZoomOnClick::OnPointerUp(PointerEvent&) {
  _tweenScale.Kill();
  _tweenScale = ScaleTo(transform(), WithZ(_startScale), _duration * 0.5f);
}

}  // namespace DragDropSystem
