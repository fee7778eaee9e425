#include "Game/Scripts/Infection/Treatment.h"

#include "Game/Scripts/DraggDropSystem/BaseDraggable.h"
#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Effects/Hop.h"
#include "Game/Scripts/Effects/Pulse.h"
#include "Game/Scripts/Effects/SwitchOff.h"
#include "Game/Scripts/Infection/Bacteria.h"
#include "Game/Scripts/Infection/InfectionController.h"
#include "Game/Scripts/PatientFace.h"
#include "Game/Scripts/SayInstead.h"

namespace Tavimor::Infection {

namespace {
constexpr int kOrderThrownAway = -2, kOrderOnTable = 7, kOrderHeld = 10, kOrderAtWork = 11;
constexpr float kSettling = 0.15f;  // seconds, from where the child let a thing reach its place
}  // namespace

// --- CollectInstrument ---

void CollectInstrument::OnEnabled() {
  Hear(InfectionController::OnBoxEnabled, {this, &CollectInstrument::GetFomBox});
}

Routine CollectInstrument::GetFromBoxWithDelay() {
  co_yield Seconds(0.5f);
  StartRoutine(ChangeOrder(kOrderOnTable, 0.5f));
  co_yield Hop(transform(), _tablePosition->position(), 3);
  transform().SetParent(*_root);
  OnPlaceTable();
}

void CollectInstrument::Offer(const char* voice) {
  _isTouch = false;  // a touch before its turn
  _hint.Stop();
  _hint = StartRoutine(ShowFinger(FingerAnimation::Tap, 2, transform().position()));
  SayInstead(voice);
  _isIneractible = true;
  EnableScale();
}

Routine CollectInstrument::ShowFinger(FingerAnimation gesture, int loops, Vec3 place) {
  for (;;) {
    co_yield Seconds(2);
    if (_isTouch) co_return;
    _finger->transform().SetPosition(place);
    _finger->ShowThenHide(gesture, loops);
    co_yield Until([this] { return !_finger->object().active(); });
  }
}

void CollectInstrument::Touched() {
  _isTouch = true;
  _finger->Hide();
}

void CollectInstrument::EnableScale() {
  if (!_isIneractible) return;
  _scaleTween.Kill();
  _scaleTween = PulseTo(transform(), _startScale.x * 1.15f, 1);
}

void CollectInstrument::FollowTouch(const PointerEvent& finger) {
  if (!_isIneractible) return;
  StopMoving();
  SetOrder(kOrderHeld);
  if (_silhuette) _silhuette->SetActive(true);
  DragDropSystem::FollowFinger(transform(), finger, 0.5f);
}

void CollectInstrument::ReturnToTable() {
  if (!_isIneractible) return;
  if (_silhuette) FadeOut(*_silhuette);
  const auto back = [this] {
    SetOrder(kOrderOnTable);
    _isMovingBack = false;
    EnableScale();
  };
  Move(_tablePosition->position(), 0.5f).Eased(Ease::Linear).OnDone({this, back});
  _isMovingBack = true;
}

void CollectInstrument::MoveToTarget(Action<> arrived) {
  _isIneractible = false;
  SetOrder(kOrderAtWork);
  Move(_silhuette->transform().position(), 0.5f).OnDone(std::move(arrived));
}

Tween CollectInstrument::Move(Vec3 place, float seconds) {
  StopMoving();
  return _move = MoveTo(transform(), place, seconds);
}

void CollectInstrument::StopMoving() {
  _move.Kill();
  _isMovingBack = false;
}

void CollectInstrument::Discard() {
  _scaleTween.Kill();
  Move(_trash->position(), 1).Eased(Ease::OutCirc);
  ScaleTo(transform(), 0, 1).OnDone(SwitchOff(*this));
  StartRoutine(ChangeOrder(kOrderThrownAway, 0.5f));
}

Routine CollectInstrument::ChangeOrder(int order, float delay) {
  co_yield Seconds(delay);
  SetOrder(order);
}

// --- ArmInstrument ---

void ArmInstrument::OnPointerDown(PointerEvent& event) {
  if (!_isIneractible) return;
  ItemOnTray::OnPointerDown(event);
  Touched();
  _scaleTween.Kill();
  _silhuette->SetActive(true);
}

void ArmInstrument::OnDrag(PointerEvent& event) {
  if (!_isIneractible) return;
  Touched();
  FollowTouch(event);
}

void ArmInstrument::OnPointerUp(PointerEvent&) {
  if (!_isIneractible) return;
  Touched();  // the press may have come before its turn
  _silhuette->SetActive(true);
  MoveToTarget({this, &ArmInstrument::Arrive});
}

void ArmInstrument::OnTouchBegan(Collider& other) {
  if (&other.object() == _silhuette.get()) Arrive();
}

void ArmInstrument::Arrive() {
  if (std::exchange(_isUsed, true)) return;
  _isIneractible = false;
  _scaleTween.Kill();
  StopMoving();
  const Vec3 place = _silhuette->transform().position();
  CompleteAction(_silhuette->transform());
  const auto arm = transform().parent();  // moves on, if it is the patient's
  LocalMoveTo(transform(), arm ? arm->ToLocal(place) : place, kSettling);
  FadeOut(*_silhuette);
}

// --- Cotton ---

void Cotton::OnCreated() {
  OnPlaceTable += {this, [this] { Offer("qm_hosp-26"); }};
}

void Cotton::OnEnabled() {
  CollectInstrument::OnEnabled();
  Hear(AnimationEventController::OnCompleteCottonAnimation, {this, &Cotton::Discard});
}

void Cotton::CompleteAction(Transform&) {
  AudioController::PlaySound("WippingTheHandWithCotton");
  transform().SetParent(nullptr);
  GetInChildren<Animator>()->SetTrigger("Wash");
  StartRoutine(CompleteSmear());
}

Routine Cotton::CompleteSmear() {
  co_yield Seconds(1);
  OnCompleteSmear();
}

// --- Patch ---

void Patch::OnEnabled() {
  CollectInstrument::OnEnabled();
  Hear(Syringe::OnVaccination, {this, &Patch::ActivatePatch});
}

void Patch::CompleteAction(Transform& silhouette) {
  AudioController::PlaySound("PlacePatch");
  SetOrder(SilhoueteController::GetSpriteRenderer()->order() + 1);
  transform().SetParent(silhouette.object().parent());
  transform().SetLocalScale(1);
  OnGluePatch();
}

// --- Syringe ---

void Syringe::OnEnabled() {
  CollectInstrument::OnEnabled();
  _startPoint = transform().localPosition();
  Hear(TraysWithBacteriasController::OnKillAllBacterias, {this, &Syringe::MoveToLocalPosition});
  Hear(AnimationEventController::OnCompleteCottonAnimation,
       {this, &Syringe::EnableSuringeSilhouete});
  Hear(Cotton::OnCompleteSmear, {this, &Syringe::ArmIsWiped});
}

void Syringe::OnStarted() {
  CollectInstrument::OnStarted();
  _patientHand = _handsHolder->GetCharacterHand(CharacterSelector::GetCharacterStatic());
}

void Syringe::OnFrame() {
  if (_stage != Stage::Injecting) return;
  const Vec3 besideHand = WithZ(Vec2(_patientHand->position()) + Vec2(1, 0));
  const float share = std::min(1.0f, 2 * Time::Delta() / kSettling);
  transform().SetPosition(Lerp(transform().position(), besideHand, share));
}

void Syringe::MoveToLocalPosition() {
  LocalMoveTo(transform(), _startPoint, 0.5f).Eased(Ease::Linear);
  _scaleTween.Kill();
  _isIneractible = false;
}

void Syringe::EnableSuringeSilhouete() {
  if (_stage <= Stage::Empty) _isIneractible = true;
}

void Syringe::CompleteAnimation() {
  if (_stage == Stage::Waiting) _stage = Stage::Empty;
  _isIneractible = true;
}

void Syringe::ArmIsWiped() {
  if (_stage > Stage::Empty) return;  // it was quicker than the cotton
  _stage = Stage::Empty;
  SetInteractive();
}

void Syringe::SetInteractive() { Offer(_stage == Stage::Empty ? "qm_hosp-75" : "qm_hosp-76"); }

void Syringe::ScaleToStart() {
  _scaleTween.Kill();
  ScaleTo(transform(), _startScale, 0.2f);
}

void Syringe::OnPointerDown(PointerEvent& event) {
  ItemOnTray::OnPointerDown(event);
  if (_stage == Stage::Waiting) return Touched();
  if (!_isIneractible) return;
  Touched();
  _silhuette->SetActive(true);
  ScaleToStart();
}

void Syringe::OnBeginDrag(PointerEvent&) {
  if (!_isIneractible) return;
  _finger->Hide();
  ScaleToStart();
}

void Syringe::OnDrag(PointerEvent& event) {
  _isTouch = true;
  FollowTouch(event);
}

void Syringe::OnPointerUp(PointerEvent&) { ReturnToTable(); }

void Syringe::OnPointerClick(PointerEvent&) {
  if (!_isIneractible) return;
  Touched();
  if (_stage != Stage::Full) return MoveToVaccine();
  _silhuette->SetActive(true);  // which also puts it beside the arm
  MoveToTarget({this, &Syringe::ReachSilhouette});
}

void Syringe::OnTouchBegan(Collider& other) {
  if (_isIneractible && !_isMovingBack && &other.object() == _silhuette.get()) ReachSilhouette();
}

void Syringe::ReachSilhouette() {
  _isIneractible = false;
  _scaleTween.Kill();
  FadeOut(*_silhuette);
  _stage == Stage::Full ? MakeIngection() : MoveToVaccine();
}

void Syringe::MoveToVaccine() {
  _stage = Stage::Filling;
  _isIneractible = false;
  SetOrder(kOrderAtWork);
  AudioController::PlaySound("Drop");
  Move(_vaccinePoint->position(), 0.5f).OnDone({this, &Syringe::FillSuringe});
  TurnTo(transform(), 90, 0.5f);
}

void Syringe::FillSuringe() {
  AudioController::PlaySoundWithDelay(*this, "FillingTheSyringe", 0.2f);
  GetInChildren<Animator>()->SetTrigger("GetAVaccine");
  SpriteRenderer& vial = *_vaccine->GetInChildren<SpriteRenderer>();
  FadeOut(vial.object(), 1.2f);  // what was in it goes while the syringe fills
  vial.SetPicture(_vaccineLeft);
  vial.object().SetActive(true);
  ScaleToStart();
}

void Syringe::ExitAnimation(const std::string&) {
  if (_stage == Stage::Filling && live()) StartRoutine(MoveToTableAfterGetVaccine());
}

Routine Syringe::MoveToTableAfterGetVaccine() {
  _silhuette = _silhueteNearHand;
  SetOrder(kOrderAtWork);
  TurnTo(transform(), 0, 0.5f);
  co_yield Move(_tablePosition->position(), 0.5f);
  _stage = Stage::Full;
  SetInteractive();
  SetOrder(kOrderOnTable);
  OnGetVaccine();
}

void Syringe::MakeIngection() {
  _stage = Stage::Injecting;
  AudioController::PlaySound("Injection");
  GetInChildren<Animator>()->SetTrigger("MakeAVaccine");
  _delayedMoveDowen = After(RealSeconds(1), {this, &Syringe::EndInjection});
}

void Syringe::EndInjection() {
  transform().SetParent(nullptr);
  Discard();
  PatientFace::TakeHeartOnStage();
  OnVaccination();
  _stage = Stage::Used;
}

void VaccineInSyringe::OnStarted() {
  const auto own = std::ranges::find(vaccinesColors, InfectionController::GetRightVaccine(),
                                     &VaccinesColor::vaccineType);
  if (own != vaccinesColors.end()) spriteRendererVaccineInSyringe->SetColour(own->color);
}

}  // namespace Tavimor::Infection
