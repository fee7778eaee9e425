#include "Game/Scripts/Infection/Bacteria.h"

#include "Game/Scripts/CameraTools.h"
#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Effects/Pulse.h"
#include "Game/Scripts/Effects/SwitchOff.h"
#include "Game/Scripts/Infection/InfectionController.h"
#include "Game/Scripts/SayInstead.h"

namespace Tavimor::Infection {

namespace {
constexpr int kBacteriaOnTray = 12;
}

// --- Microscope ---

void Microscope::OnEnabled() {
  Hear(InfectionController::OnFindAllInstuments, {this, &Microscope::EnableScale});
  Hear(TraysWithBacteriasController::OnKillAllBacterias, {this, &Microscope::Disalble});
}

void Microscope::EnableScale() {
  _isInteractive = true;
  const auto invite = [this] {
    if (_isInteractive) SayInstead("qm_hosp-73");
  };
  After(Seconds(3), {this, invite});
  _sequence = Sequence(this).Then(PulseTo(transform(), 1.1f, 0.25f, 4)).Pause(2).Loops(kEndless);
  OnFallDown(object(), 0, 0, FingerAnimation::Tap);
}

void Microscope::OnPointerClick(PointerEvent&) {
  if (!_isInteractive) return;
  OnDisapear();
  AudioController::PlaySound("Click");
  DisableScale();
  OnEnableMicroscope();
}

void Microscope::DisableScale() {
  _sequence.Kill();
  _isInteractive = false;
  ScaleTo(transform(), _startScale, 0.15f);
}

void Microscope::Disalble() {
  object().SetActive(false);
  OnDisapear();
}

// --- Bacteria ---

void Bacteria::OnEnabled() {
  const Vec2 middle = boundCenter->position(), half = Vec2(boundCenter->localScale()) / 2.0f;
  bound = {middle - half, middle + half};
  duration = CalculateDuration();
  StartRoutine(ChangeScale());
}

float Bacteria::CalculateDuration() {
  nextPoint.x = Random::Range(bound.min.x, bound.max.x);
  nextPoint.y = Random::Range(bound.min.y, bound.max.y);
  return (std::abs(nextPoint.x) + std::abs(nextPoint.y)) * 0.5f;
}

Routine Bacteria::ChangeScale() {
  co_yield Seconds(Random::Value());
  PulseTo(transform(), 0.5f, 1);
}

void Bacteria::OnFrame() {
  if (!isGetTouch) MoveToPoint();
}

void Bacteria::MoveToPoint() {
  const Vec3 aim = WithZ(nextPoint);
  transform().SetPosition(
      duration > 0 ? MoveTowards(transform().position(), aim, Time::Delta() / duration) : aim);
  if (Distance(Vec2(transform().position()), nextPoint) < 0.02f) duration = CalculateDuration();
}

void Bacteria::OnTouchBegan(Collider& other) {
  const auto input = other.GetInParents<BacteriasMinigameInputController>();
  if (input && input->IsNeedle(other) && !BacteriasMinigameInputController::_killBacteria) Kill();
}

void Bacteria::Kill() {
  if (std::exchange(isGetTouch, true)) return;
  BacteriasMinigameInputController::_killBacteria = true;
  TouchAnswers::Use();
  AudioController::PlaySound("KillVirus");
  GetInChildren<Animator>()->SetTrigger("Boom");
  OnKillBacteria(*this);
  delayedShutdownObjectTween = After(RealSeconds(1), SwitchOff(*this));
}

// --- TrayWithBacterias ---

void TrayWithBacterias::OnEnabled() {
  Hear(Bacteria::OnKillBacteria, {this, &TrayWithBacterias::HideTray});
}

void TrayWithBacterias::OnLateFrame() {
  for (const auto& bacterium : GetAllInChildren<Bacteria>()) {
    if (!bacterium->killed()) return _finger->SetPosition(bacterium->transform().position());
  }
}

void TrayWithBacterias::ScaleTray() {
  const auto risen = [this] {
    FadeIn(*_bacteriasHolder);
    FadeIn(*_sliderRoot);
  };
  MoveTo(transform(), _trayPoint->position(), 1);
  ScaleTo(transform(), Vec3(1, 1, 2), 1).OnDone({this, risen});
}

void TrayWithBacterias::HideTray() {
  if (++_killedBacterias == kBacteriaOnTray) StartRoutine(ScaleNHide());
  ShowProgress();
}

Routine TrayWithBacterias::ScaleNHide() {
  co_yield Seconds(1);
  OpenNextView();
  OnKillTrayBecterias();
}

void TrayWithBacterias::ShowProgress() {
  if (_slider) _slider->SetHiddenRight(1 - static_cast<float>(_killedBacterias) / kBacteriaOnTray);
}

void TraysWithBacteriasController::OnEnabled() {
  Hear(Microscope::OnEnableMicroscope, {this, &TraysWithBacteriasController::EnableFirstTray});
  Hear(TrayWithBacterias::OnKillTrayBecterias,
       {this, &TraysWithBacteriasController::ActivateNextStep});
}

// --- BacteriasMinigameInputController ---

void BacteriasMinigameInputController::OnEnabled() {
  Hear(Bacteria::OnKillBacteria, {this, [this] { _colliderNeedle->SetEnabled(false); }});
  OnFallDown(object(), 0, 0, FingerAnimation::TapDown);
}

void BacteriasMinigameInputController::OnPointerDown(PointerEvent& event) {
  _killBacteria = false;
  _colliderNeedle->SetEnabled(true);
  _colliderNeedleLayer->SetPosition(event.world());
}

}  // namespace Tavimor::Infection
