#include "Game/Scripts/Infection/Cupboard.h"

#include "Game/Scripts/DraggDropSystem/BaseDraggable.h"
#include "Game/Scripts/Effects/Hop.h"
#include "Game/Scripts/Infection/InfectionCameraController.h"
#include "Game/Scripts/Infection/InfectionController.h"
#include "Game/Scripts/SayInstead.h"
#include "engine/drawing/Effects.h"

namespace Tavimor::Infection {

namespace {
constexpr int kOrderAtRest = 3, kOrderInHand = 7, kOrderInFlight = 15;
}

void Box::OnEnabled() {
  Hear(Vaccines::OnVaccineWasHiden, {this, &Box::PutItem});
  Hear(SelectebleInstrument::OnInstrumentWasHiden, {this, &Box::PutItem});
}

// --- SilhuetteHolder ---

void SilhuetteHolder::OnEnabled() {
  Hear(InfectionController::OnShowNextInstrument,
       {this, &SilhuetteHolder::SetNextVaccinationInstrument});
}

void SilhuetteHolder::OnStarted() {
  if (silhuettes.empty()) silhuettes = GetAllInChildren<Silhuette>(Inactive::Include);
  for (const auto& each : silhuettes) {
    each->requiredInstrument = each->vaccineType == InfectionController::GetRightVaccine();
  }
}

void SilhuetteHolder::EnableSilhuette() {
  for (const auto& each : silhuettes) {
    if (!each->requiredInstrument) continue;
    silhouete = each;
    return each->object().SetActive(true);
  }
}

void SilhuetteHolder::DisableSilhuette() {
  if (silhouete) silhouete->object().SetActive(false);
}

void SilhuetteHolder::SetNextVaccinationInstrument(InstrumentsIdenteficator&,
                                                   InstrumentsIdenteficator& next) {
  for (const auto& each : silhuettes) each->SetNextVaccinationInstrument(next);
}

// --- CupboardItem ---

Routine CupboardItem::FallDownDelay() {
  co_yield Seconds(Random::Range(0.0f, 0.5f));
  SetOrder(kOrderAtRest);
  const Tween fall = MoveTo(transform(), _tablePosition->position(), 1).Eased(Ease::OutBounce);
  AskForHint();
  co_yield fall;
  _isInteractive = !_isLocked;
}

void CupboardItem::AskForHint() {
  OnFallDown(IsWanted() ? &_tablePosition->object() : nullptr, -1, 0.5f, FingerAnimation::Tap);
}

void CupboardItem::OnPointerDown(PointerEvent& event) {
  if (!_isInteractive) return;
  ItemOnTray::OnPointerDown(event);
  OnDown();
}

void CupboardItem::OnBeginDrag(PointerEvent&) {
  if (_isInteractive) _silhuetteHolder->EnableSilhuette();
}

void CupboardItem::OnDrag(PointerEvent& event) {
  if (!_isInteractive) return;
  SetOrder(kOrderInHand);
  DragDropSystem::FollowFinger(transform(), event, 0.5f);
}

void CupboardItem::OnPointerUp(PointerEvent&) {
  if (!_isInteractive) return;
  OnUp();
  Choose();
}

void CupboardItem::OnEndDrag(PointerEvent&) {
  OnUp();
  _silhuetteHolder->DisableSilhuette();
}

void CupboardItem::OnTouchBegan(Collider& other) {
  if (!_isInteractive || !other.Get<Silhuette>()) return;
  _silhuetteHolder->DisableSilhuette();
  Choose();
}

Routine CupboardItem::ReturnToTable() {
  _isInteractive = false;
  co_yield MoveTo(transform(), _tablePosition->position(), 0.5f);
  SetOrder(kOrderAtRest);
  _isInteractive = !_isLocked;
}

Routine CupboardItem::Wobble() {
  for (const float angle : {-5.0f, 5.0f, 0.0f}) co_yield TurnTo(transform(), angle, 0.1f);
}

void CupboardItem::Lock() {
  _isLocked = true;
  _isInteractive = false;
}

Routine CupboardItem::FlyIntoBox(float height) {
  TaskLine::ChoseRightly();
  AudioController::PlaySound("Drop");
  AudioController::PlaySound("PlaceObjectToBox");
  Get<Collider>()->SetEnabled(false);
  transform().SetParent(*_box);
  SetOrder(kOrderInFlight);
  ScaleTo(transform(), transform().localScale().x / 1.5f, 0.2f).Eased(Ease::Linear);
  co_yield Hop(transform(), _boxTarget->position(), height);
  SetOrder(kOrderAtRest);
  transform().SetPosition(_boxTarget->position());
}

// --- Vaccines ---

void Vaccines::OnEnabled() {
  Hear(InfectionCameraController::OnMoveToPimsy, {this, &Vaccines::FallDown});
  Hear(InfectionController::OnHideVaccine, {this, &Vaccines::HideVaccine});
}

bool Vaccines::IsWanted() const { return vaccineType == InfectionController::GetRightVaccine(); }

Routine Vaccines::ReturnAndWiggle() {
  TaskLine::ChoseWrongly();
  co_yield ReturnToTable();
  co_yield Wobble();
}

void Vaccines::HideVaccine(Vaccines& accepted) {
  Lock();
  if (&accepted == this) {
    StartRoutine(MoveToBox());
    return OnDisapear();
  }
  if (const auto bubbles = GetInChildren<Particles>()) bubbles->Stop();
  ScaleTo(transform(), 0, 0.5f).Eased(Ease::InBounce);
}

Routine Vaccines::MoveToBox() {
  co_yield FlyIntoBox(3);
  AudioController::PlaySound("FallingInstruments");
  After(Seconds(1), {this, [] { SayInstead("infection-tools"); }});
  OnVaccineWasHiden();
}

// --- SelectebleInstrument ---

void SelectebleInstrument::OnEnabled() {
  Hear(Vaccines::OnVaccineWasHiden, {this, &SelectebleInstrument::FallDown});
  Hear(InfectionController::OnShowNextInstrument, {this, &SelectebleInstrument::SetInteractible});
  Hear(InfectionController::OnFindAllInstuments, {this, &SelectebleInstrument::Lock});
}

bool SelectebleInstrument::CheckIsCorrect() const {
  using enum Instruments;
  return Type() == Cotton || Type() == Patch || Type() == Syringe;
}

void SelectebleInstrument::SetInteractible(InstrumentsIdenteficator&,
                                           InstrumentsIdenteficator& next) {
  if (next.instrumentType != Type()) return;
  _requiredInstrument = true;
  AskForHint();
}

void SelectebleInstrument::Choose() {
  if (!_requiredInstrument) {
    SayNo();
    StartRoutine(Wobble());
  }
  StartRoutine(_requiredInstrument ? MoveToBox() : ReturnToTable());
}

Routine SelectebleInstrument::MoveToBox() {
  OnDisapear();
  Lock();
  _requiredInstrument = false;
  OnClickInstrumetnt(Type());
  InfectionController::AddInstrument();
  co_yield FlyIntoBox(4);
  OnInstrumentWasHiden();
}

}  // namespace Tavimor::Infection
