#include "Game/Scripts/EmergencyRoom/Abrasion.h"

#include "Game/Scripts/CharacterLimbs.h"
#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Effects/Pulse.h"
#include "Game/Scripts/PatientFace.h"
#include "Game/Scripts/ShowJoy.h"
#include "audio/AudioController.h"

namespace Tavimor::EmergencyRoom::Abrasion {

// --- Antiseptic ---

void Antiseptic::EnableAction(bool flag) {
  Item::EnableAction(flag);
  if (!flag) return;
  _startPosition = transform().position();
  _dragIndex->SetEnabled(true);
  _dragIndex->OnDelivered += {this, &Item::Action};
  _dropSlotAntiseptic->object().SetActive(true);
  StartPrompt(*this);
}

void Antiseptic::OnPointerDown(PointerEvent&) {
  if (_isEnabled) _tweenScale.Kill();
}

void Antiseptic::OnPointerUp(PointerEvent&) {
  if (!_isEnabled || _dragIndex->IsDelivered()) return;
  object().SetLayer(Layers::kUntouchable);
  _dragIndex->SwitcherResetPosition(false);
  _flight = MoveTo(transform(), _dropSlotAntiseptic->transform().position(), 1);
}

void Antiseptic::Action() {
  _flight.Kill();
  _tweenScale.Kill();
  Pour();
  _dropSlotAntiseptic->object().SetActive(false);
  ScaleTo(transform(), 0.8f, 0.2f);
  object().SetLayer(Layers::kUntouchable);
}

void Antiseptic::OnAnimationEnd() {
  StopShowPrompt();
  _dragIndex->SetEnabled(false);
  _dragIndex->OnDelivered -= {this, &Item::Action};
  PatientFace::TakeHeartOnStage();
  if (!_activeMarkAfter) FadeTo(*_markAbrasion, _markAbrasion->colour().a - 0.2f, 0.3f);
  ScaleTo(transform(), _startScale, 0.2f);
  MoveTo(transform(), _startPosition, 2).OnDone({this, &Item::ItemEndedWork});
}

// --- PatchClick ---

void PatchClick::EnableAction(bool flag) {
  PromptItem::EnableAction(flag);
  if (!flag) return;
  _drag->SetEnabled(true);
  _positionOnCharacter->object().SetActive(true);
}

void PatchClick::OnPointerUp(PointerEvent&) {
  if (!std::exchange(_isEnabled, false)) return;
  _drag->SetEnabled(false);
  KillTweens(transform());
  ScaleTo(transform(), _startScale, 0.3f);
  MoveTo(transform(), _positionOnCharacter->position(), 1).OnDone({this, &PatchClick::Stick});
}

void PatchClick::Stick() {
  FadeOut(_positionOnCharacter->object());
  transform().SetParent(_positionOnCharacter->object().parent());
  Action();
  _particle->Play();
  AudioController::PlaySound("PlacePatch");

  const bool doll = IsDoll(_characterSelector->GetCurrentCharacter());
  KillTweens(transform());  // the bounce begins and ends at rest, wherever the pulse was
  transform().SetLocalScale(_startScale);
  const Tween bounce = Bounce(transform(), doll ? 1.1f : 1.2f, 0.2f);
  if (doll) bounce.OnDone({this, [this] { ScaleTo(transform(), _scaleOnDoll, 0.2f); }});
  ShoutForJoy(*_characterSelector->characterAnimatorController(), AnimatorParameters::SittingJoy);
}

void PatchClick::Action() {
  PromptItem::Action();
  ItemEndedWork();
}

}  // namespace Tavimor::EmergencyRoom::Abrasion
