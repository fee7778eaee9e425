#include "Game/Scripts/Masseur/BathSteps.h"

#include "Game/Scripts/Attention.h"
#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Masseur/TubSteps.h"
#include "Game/Scripts/PatientFace.h"
#include "Game/Scripts/TaskLine.h"
#include "audio/AudioController.h"

namespace Tavimor::Masseur {

void Bath::OnEnabled() {
  Hear(MasseurItem::OnEnableNextMasseurItem, {this, &Bath::EnableFlowers});
  Hear(Boutle::OnFill, {this, &Bath::EnableLiquid});
}

void Bath::EnableLiquid() {
  for (const auto& liquid : _liquids) liquid->SetActive(true);
}

void Bath::PlaceBath() {
  if (std::exchange(_isStand, true)) return;
  const auto landed = [this] {
    Get<SortingGroup>()->SetEnabled(false);
    _heap->SetActive(true);
  };
  constexpr float kBelowTheFace = 0.5f;
  HopTo(transform(), _target->position(), kBelowTheFace).OnDone({this, landed});
  ScaleTo(transform(), 1.0f, 1);
}

void CareItem::EnableAction(bool flag) {
  MasseurItem::EnableAction(flag);
  if (!flag) return;
  _pimsyMover->ChangePosition();
  _inactionTimer->StartTimerNEnableNextCloudItem();
}

void CareItem::ClickAction(bool) {
  MasseurItem::ClickAction(true);
  _inactionTimer->StopTimer();
  _applying = StartRoutine(Apply());
}

Routine Slave::Apply() {
  MoveToPatient().OnDone({this, &Slave::Smear});
  co_yield RealSeconds(2.5f);
  MoveToStart(0.5f);
  CharacterSelector::s_instance->selectedCharacter()->Get<PatientFace>()->Heal("Bruise");
  OnEnableNextMasseurItem();
}

void Slave::Smear() {
  AudioController::PlaySound("AddOintment");
  GetInChildren<Animator>()->SetTrigger("Smear");
}

void Towel::EnableAction(bool flag) {
  if (flag) _inactionTimer->SetInactionTime(5);
  CareItem::EnableAction(flag);
}

Routine Towel::Apply() {
  co_yield MoveToPatient();
  const PlayingSound wiping = AudioController::PlaySound("WipeThePatientWithTowel");
  GetInChildren<Animator>()->SetTrigger("TowelWash");
  OnTowelWash();
  co_yield RealSeconds(1);
  wiping.Stop();
  co_yield MoveToStart(0.5f);
  OnEnableNextMasseurItem();
}

void Legs::EnableAction(bool flag) {
  MasseurItem::EnableAction(flag);
  if (!flag) return;
  ShowDottedLines(true);
  StartRoutine(ShowFinger());
  LocalMoveXTo(slider->transform(), leftCenterPoint->localPosition().x, 0.5f);
}

void Legs::ShowDottedLines(bool shown) {
  for (const auto& line : _dottedLines) Fade(*line, shown);
}

Routine Legs::ShowFinger() {
  constexpr float kPause = 4;       // seconds
  constexpr float kLeftAlone = 15;  // likewise, after a tap or too few strokes
  while (isEnabled) {
    if (!_isTouch || Attention::Untouched() > kLeftAlone) {
      _finger->ShowThenHide(FingerAnimation::SwipeRight_Left, 2);
    }
    const float before = masseurValue;
    co_yield Seconds(kPause);
    const bool onlyTaps = _isTouch && Attention::Untouched() < kPause && masseurValue == before;
    if (onlyTaps) TaskLine::HandCame(EnumName(FingerAnimation::SwipeRight_Left), nullptr);
  }
}

void Legs::OnPointerDown(PointerEvent& event) {
  MasseurItem::OnPointerDown(event);
  if (!isEnabled) return;  // who strokes the patient earlier is still shown how to massage
  _isTouch = true;
  _finger->Hide();
  ShowDottedLines(false);
}

void Legs::OnBeginDrag(PointerEvent&) {
  if (!isEnabled) return;
  _massage = _massage ? _massage.Pause(false) : AudioController::PlaySound("Massage");
}

void Legs::OnDrag(PointerEvent& event) {
  constexpr float kReach = 2, kStroke = 0.005f;
  if (!isEnabled) return;
  const Vec3 touch = event.world();
  const bool onLegs = glm::distance(Vec2(touch), Vec2(transform().position())) <= kReach;
  if (onLegs) _trail->transform().SetPosition(touch);
  _trail->SetActive(onLegs);
  if (!onLegs) return;

  _isTouch = true;
  masseurValue += kStroke;
  slider->SetValue(masseurValue);
  if (masseurValue >= 1) StartRoutine(Finish());
}

void Legs::OnEndDrag(PointerEvent&) {
  if (_massage) _massage.Pause(true);
  _trail->SetActive(false);
}

Routine Legs::Finish() {
  isEnabled = false;
  _trail->SetActive(false);
  // A finger that was down before the turn began has rubbed without a press.
  ShowDottedLines(false);
  co_yield LocalMoveXTo(slider->transform(), startPoint.x, 0.5f);
  OnEndMasseur();
  OnEnableNextMasseurItem();
}

}  // namespace Tavimor::Masseur
