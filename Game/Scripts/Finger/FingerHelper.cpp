#include "Game/Scripts/Finger/FingerHelper.h"

namespace Tavimor::General {

void FingerHelper::OnStarted() { _startPos = _fingerHelper->transform().position(); }

void FingerHelper::OnFrame() {
  if (!_enableTimer || _enablePause || !_timer.CountPast(_timerPause)) return;
  _fingerHelper->Show(2).OnComplete({this, &FingerHelper::Rest});
}

void FingerHelper::Rest() {
  OnClick();
  _fingerHelper->transform().SetPosition(_startPos);
}

void FingerHelper::OnClick() {
  _fingerHelper->Hide();
  _timer.Reset();
}

void FingerHelper::EnableTimer(Ref<SceneObject> target, float offsetX, float offsetY,
                               FingerAnimation gesture) {
  if (target) {
    _startPos = WithZ(Vec2(target->transform().position()) + Vec2(offsetX, offsetY));
    _fingerHelper->transform().SetPosition(_startPos);
  }
  if (gesture != FingerAnimation::Clean) _fingerHelper->SetParameter(gesture);
  _enableTimer = true;
  _timer.Reset();
}

void FingerHelper::DisableTimer() {
  _enableTimer = false;
  OnClick();
}

void FingerHelper::EnablePause() {
  _enablePause = true;
  OnClick();
}

void FingerHelper::DisablePause() {
  _enablePause = false;
  _timer.Reset();
}

void FingerHelper::SetStartPos(Ref<SceneObject> place) {
  _startPos = place->transform().position();
}

}  // namespace Tavimor::General
