#include "Game/Scripts/Measurement/MeasurementButton.h"

#include "Game/Scripts/Effects/TouchAnswers.h"
#include "audio/AudioController.h"

namespace Tavimor::HeightWeightMeasurement {

void MeasurementButton::OnCreated() {
  _button = Get<SpriteRenderer>();
  _pointerUpButton = _button->picture();
}

void MeasurementButton::Show() {
  _showBarNode->Do();
  StartPrompt(*this);
}

void MeasurementButton::OnPointerDown(PointerEvent&) {
  if (!_isActive || _moveCoroutine || !_targetObject) return;
  Tavimor::TouchAnswers::Use();  // the shortest press measures a little
  StopShowPrompt();
  PlayInspectionSound();
  _button->SetPicture(_pointerDownButton);
  _moveCoroutine = StartRoutine(MoveTarget());
}

void MeasurementButton::OnPointerUp(PointerEvent&) {
  if (!_isActive || !_moveCoroutine) return;
  _inspectionSound.Stop();
  _button->SetPicture(_pointerUpButton);
  _moveCoroutine.Stop();
  StartPrompt(*this);  // a child that only taps learns to hold it
}

Routine MeasurementButton::MoveTarget() {
  constexpr float kThere = 0.01f;
  while (Distance(_targetObject->localPosition(), _targetPosition) > kThere) {
    _targetObject->SetLocalPosition(
        MoveTowards(_targetObject->localPosition(), _targetPosition, _moveSpeed * Time::Delta()));
    co_yield NextFrame();
  }
  DisableAndHideButton();
}

void MeasurementButton::PlayInspectionSound() {
  if (_moveTargetSounds.empty() || _inspectionSound) return;
  _inspectionSound = AudioController::PlaySound(_moveTargetSounds).Loops(-1);
}

void MeasurementButton::DisableAndHideButton() {
  _isActive = false;
  _inspectionSound.Stop();
  OnMeasured();
  _hideBarNode->Do();
}

}  // namespace Tavimor::HeightWeightMeasurement
