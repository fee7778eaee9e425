#include "Game/Scripts/Heart_problem/Electrode.h"

#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Effects/Pulse.h"
#include "audio/AudioController.h"
#include "core/Runtime/Services/NextFrameCall.h"

namespace Tavimor::HeartProblem {

// --- ElectrodeController ---

void ElectrodeController::OnStarted() {
  _patientBone = characterSelector->selectedCharacter()->Part(_boneName)->transform();
}

// --- ElectrodeBase ---

void ElectrodeBase::EnableAction(bool flag) {
  isEnabled = flag;
  if (flag && _isScaling) ScalingLoop();
}

void ElectrodeBase::ScalingLoop() { _tweenScale = PulseTo(transform(), 1.2f, _duration); }

void ElectrodeBase::OnPointerClick(PointerEvent&) {
  if (isEnabled) ClickAction(true);
}

void ElectrodeBase::ClickAction(bool scaleBack) {
  if (std::exchange(_isScaling, false) && scaleBack) ScalingToStartValue();
  _tweenScale.Kill();
}

// --- Electrode ---

void Electrode::OnEnabled() {
  _spriteRenderer = Get<SpriteRenderer>();
  _startSortingOrder = _spriteRenderer->order();
}

// The controller knows the patient only once it has started, too.
void Electrode::OnStarted() { JXT::NextFrameCall::Add({this, &Electrode::PutMarkOnPatient}); }

void Electrode::PutMarkOnPatient() {
  _patientBone = ElectrodeController::GetParentBone();
  _target->SetParent(*_patientBone);
}

void Electrode::EnableAction(bool flag) {
  ElectrodeBase::EnableAction(flag);
  if (!flag) return StopShowPrompt();
  _inactionTimer->StartTimerNEnableNextCloudItem();
  StartPrompt(*this);
}

void Electrode::OnPointerDown(PointerEvent&) {
  if (!isEnabled) return;
  AudioController::PlaySound("Click");
  FadeIn(_target->object());
  _spriteRenderer->SetOrder(14);
}

void Electrode::OnDrag(PointerEvent& event) {
  if (isEnabled) _destination = event.world();
}

void Electrode::OnFrame() {
  constexpr float kSpeed = 70;  // units a second
  if (!_destination) return;
  const Vec3 beside = WithZ(*_destination + Vec2(-1, 1), -1);
  transform().SetPosition(
      WithZ(MoveTowards(transform().position(), beside, kSpeed * Time::Delta()), -1));
}

void Electrode::OnPointerUp(PointerEvent&) {
  if (!isEnabled) return;
  FadeOut(_target->object());
  _destination.reset();
  MoveTotarget();
}

void Electrode::MoveTotarget() {
  MoveTo(transform(), _target->position(), 0.5f).OnDone({this, [this] { ClickAction(false); }});
}

void Electrode::OnTouchBegan(Collider& other) {
  if (&other.transform() == &*_target) ClickAction(false);
}

void Electrode::ClickAction(bool) {
  ElectrodeBase::ClickAction(false);
  if (!isEnabled) return;
  _destination.reset();
  _spriteRenderer->SetOrder(_startSortingOrder);
  KillTweens(transform());
  MoveTo(transform(), WithZ(_target->position(), -1), 0.5f)
      .OnDone({this, &Electrode::PlaseDiodToPatient});
  _inactionTimer->StopTimer();
  OnEnableNextElectrode();
}

void Electrode::PlaseDiodToPatient() {
  AudioController::PlaySound("PlacingTheSensor");
  transform().SetPosition(_target->position());
  transform().SetLocalScale({-1, 1, 0});
  transform().SetParent(*_patientBone);
  FadeOut(_target->object());
  if (_sortingGroup) _sortingGroup->SetOrder(0);
  _spriteRenderer->SetOrder(0);
}

}  // namespace Tavimor::HeartProblem
