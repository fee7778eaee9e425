#include "Game/Scripts/XRayCabinet/Joistick.h"

#include "Game/Scripts/DraggDropSystem/BaseDraggable.h"
#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/XRayCabinet/XRayCameraController.h"
#include "Game/Scripts/XRayCabinet/XRayController.h"
#include "audio/AudioController.h"
#include "services/AdsManager.h"

namespace Tavimor::XRay {

// --- Joistick ---

void Joistick::OnEnabled() {
  Hear(XRayCameraController::OnCompleteZoomToPatient, {this, &Joistick::RotateJoistic});
  Hear(XRayController::OnCompleteInspection, {this, &Joistick::DisableJoistic});
}

void Joistick::ShowJoistick() {
  ScaleTo(transform(), 1, 0.5f).Eased(Ease::InBounce).OnDone({_boom.get(), &Particles::Play});
  RestartFinger();
}

void Joistick::RotateJoistic() {
  sequence.Kill();
  sequence = Sequence(this)
                 .Pause(1)
                 .Then(TurnTo(transform(), 10, 0.1f).Eased(Ease::Linear))
                 .Then(TurnTo(transform(), -10, 0.1f).Eased(Ease::Linear))
                 .Loops(kEndless, Loop::BackAndForth);
}

void Joistick::DisableJoistic() {
  _isIteractible = false;
  // The finger is still down, and its release will not be heard.
  _silhuette->HideSilhuette();
  _finger->Hide();
  OnCompleteMoveJoistic();
  FadeOut(object());
}

void Joistick::NoticeFirstTouch() {
  if (std::exchange(_isFirstTouch, true)) return;
  JXT::AdsManager::HideSmallBanner();
  OnFirstTouchJoistic();
}

void Joistick::OnPointerDown(PointerEvent&) {
  if (!_isIteractible) return;
  NoticeFirstTouch();
  AudioController::PlaySound("Click");
  sequence.Kill();
  transform().SetAngles(Vec3(0));
  _silhuette->EnableSilhuette();
  _finger->Hide();
  _isTouch = true;
  OnTouchJoistic();
  ScaleTo(transform(), 1.2f, 0.1f).Eased(Ease::InQuad);
}

void Joistick::OnBeginDrag(PointerEvent&) {
  if (_isIteractible) NoticeFirstTouch();
}

void Joistick::OnDrag(PointerEvent& event) {
  if (_isIteractible) DragDropSystem::FollowFinger(transform(), event, 1);
}

void Joistick::OnPointerUp(PointerEvent&) {
  if (!_isIteractible) return;
  _isTouch = false;  // the scene's own hand shows how to take it
  _finger->Hide();
  _silhuette->HideSilhuette();
  FadeOut(*_wave);
  ScaleTo(transform(), 1, 0.1f).Eased(Ease::InQuad);
  LocalMoveTo(transform(), _target->localPosition(), 0.1f);
  RotateJoistic();
  OnDropJoistic();
}

void Joistick::OnTouching(Collider&) {
  _isTouch = false;
  FadeIn(*_wave);
  _progress += 0.012f;
  _silhuette->HideSilhuette();
  OnMoveJoistick(_progress);
}

void Joistick::OnTouchEnded(Collider&) {
  FadeOut(*_wave);
  _finger->Hide();
}

void Joistick::RestartFinger() {
  _fingerRoutine.Stop();
  _fingerRoutine = StartRoutine(ShowHowToScan());
}

Routine Joistick::ShowHowToScan() {
  while (_isTouch) {
    _finger->ShowThenHide(FingerAnimation::SwipeRight_Left, 2);
    co_yield Seconds(4);
  }
}

// --- Tray ---

void Tray::OnEnabled() {
  Hear(XRayCameraController::OnCompleteZoomToPatient, {this, &Tray::ShowTray});
  Hear(Joistick::OnCompleteMoveJoistic, {this, &Tray::HideTray});
}

}  // namespace Tavimor::XRay
