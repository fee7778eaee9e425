#include "Game/Scripts/EmergencyRoom/Twezeers.h"

#include "Game/Scripts/Effects/Pulse.h"
#include "Game/Scripts/EmergencyRoom/Cream.h"
#include "Game/Scripts/SayInstead.h"

namespace Tavimor::EmergencyRoom::Abrasion {

// --- Twezeers ---

void Twezeers::EnableAction(bool flag) {
  if (flag) {
    _resetPosition->SetEnabled(true);
    ResetParams();
    TwezeersActiveted();
  }
  Item::EnableAction(flag);
}

void Twezeers::ResetParams() {
  _isScaling = true;
  _problemFixed = false;
  _currentTampon = nullptr;
  SetFree(true);
}

void Twezeers::SetFree(bool free) {
  _isActive = free;
  _drag->SetEnabled(free);
  _resetPosition->ActivationSwitch(free);
}

void Twezeers::GoOn() {
  SetFree(true);
  if (_isHeld) Fingers::Take(object());
}

void Twezeers::OnPointerDown(PointerEvent&) {
  _isHeld = _isActive;  // else EarlyGrab waits with the finger
  Action();
}

void Twezeers::OnTouchBegan(Collider& other) {
  if (!_isActive) return;
  if (!_currentTampon) {
    _currentTampon = other.Get<Tampon>();
    if (_currentTampon) StartRoutine(TakeTampon());
    return;
  }
  if (const auto abrasion = other.Get<AbrasionPromblem>(); abrasion && !_problemFixed) {
    StartRoutine(FixProblem(abrasion));
  } else if (const auto urn = other.Get<TrashUrn>()) {
    StartRoutine(DropTampon(urn));
  }
}

// Out of the child's hands, and off their way home if they were let go.
Tween Twezeers::FlyTo(const Transform& point) {
  SetFree(false);
  KillTweens(transform());
  ScalingToStartValue();
  return MoveTo(transform(), point.position(), 1);
}

Routine Twezeers::TakeTampon() {
  AudioController::PlaySound("Drop");
  transform().SetParent(nullptr);
  const Tween flight = FlyTo(*_currentTampon->PoinForTweezers());
  _currentTampon->Get<CreamPanelTampon>()->SetEnabled(false);  // a finger on it holds the tweezers
  TakedTampon();
  co_yield flight;
  _animator->SetTrigger("TakeTampon");
  _currentTampon->transform().SetParent(_animator->transform());
  co_yield Seconds(1);
  GoOn();
}

Routine Twezeers::FixProblem(Ref<AbrasionPromblem> abrasion) {
  AudioController::PlaySoundWithDelay(*this, "WipePawCotton", 1);
  abrasion->FixProblem();
  _problemFixed = true;
  const Tween flight = FlyTo(*abrasion->PointForTwezers());
  FixedProblem();
  co_yield flight;
  _animator->SetTrigger("Shake");
  co_yield RealSeconds(1);
  SayInstead("qm_hosp-90");
}

Routine Twezeers::DropTampon(Ref<TrashUrn> urn) {
  After(RealSeconds(2), {this, &Twezeers::PadIsGone});
  co_yield FlyTo(*urn->PoinForTwezers());
  _animator->SetTrigger("DropInUrn");
  AudioController::PlaySound("PutToTrash");
}

void Twezeers::PadIsGone() {
  _currentTampon->object().SetActive(false);
  MoveToStart();
  ItemEndedWork();
  DroppedTampon();
  _resetPosition->SetEnabled(false);  // else a hand that rests there would hold back the other
}

void Twezeers::MoveToStart() {
  const auto home = [this] { transform().SetParent(*_tray); };
  MoveTo(transform(), _tray->position(), 1).OnDone({this, home});
}

// --- TwezeersSilhouettesController ---

void TwezeersSilhouettesController::OnEnabled() {
  Hear(_twezeers->TwezeersActiveted, {this, &TwezeersSilhouettesController::ShowSilhouetteTampon});
  Hear(_twezeers->TakedTampon, {this, &TwezeersSilhouettesController::ShowSilhouetteAbrasion});
  Hear(_twezeers->FixedProblem, {this, &TwezeersSilhouettesController::ShowSilhouetteTrashUrn});
}

void TwezeersSilhouettesController::ShowSilhouetteAbrasion() {
  _tamponSilhouette->SetEnabled(false);
  _abrasionSilhouette->SetEnabled(true);
}

// --- TrashUrn ---

void TrashUrn::OnEnabled() {
  Hear(_tweezers->FixedProblem, {this, &TrashUrn::Show});
  Hear(_tweezers->DroppedTampon, {this, &TrashUrn::Hide});
}

void TrashUrn::Show() {
  MoveTo(transform(), _pointShow->position(), 2).OnDone({this, &TrashUrn::StartScaling});
}

void TrashUrn::StartScaling() { _scaling = Pulse(transform(), _startScale, 0.2f, 0.4f); }

void TrashUrn::Hide() {
  StoptScaling();
  Sequence(this)
      .Then(ScaleTo(transform(), WithZ(_startScale), 0.5f))
      .Then(MoveTo(transform(), _pointHide->position(), 2));
}

}  // namespace Tavimor::EmergencyRoom::Abrasion
