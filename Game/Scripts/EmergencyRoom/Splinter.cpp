#include "Game/Scripts/EmergencyRoom/Splinter.h"

#include "Game/Scripts/CharacterLimbs.h"
#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Items/Offer.h"
#include "Game/Scripts/PatientFace.h"
#include "Game/Scripts/ShowJoy.h"

namespace Tavimor::EmergencyRoom::Splinter {

using DragDropSystem::DragIndex;

void BigSole::OnStarted() {
  const bool doll = IsDoll(_characterSelector->GetCurrentCharacter());
  SceneObject& patient = _characterSelector->selectedCharacter()->object();
  SpriteRenderer& sole = doll ? *_dollSole : *_animalSole;
  sole.SetColour(
      Pose::Find(patient, doll ? "HandLeft" : "SoleLeft")->Get<SpriteRenderer>()->colour());
  sole.object().SetActive(true);
}

// --- Antiseptic ---

void Antiseptic::EnableAction(bool flag) {
  Item::EnableAction(flag);
  if (!flag) return;
  _startPosition = transform().position();
  Get<DragIndex>()->OnDelivered += {this, &Item::Action};
  _dropSlotAntiseptic->object().SetActive(true);
  OfferOnItsWay(MoveTo(transform(), _positionToStartMove->position(), 1), *Get<DragIndex>(),
                {this, [this] { StartPrompt(*this); }});
}

void Antiseptic::OnPointerDown() {
  Item::Action();
  StopShowPrompt();
}

void Antiseptic::Action() {
  Item::Action();
  Pour();
  _dropSlotAntiseptic->object().SetActive(false);
}

void Antiseptic::OnAnimationEnd() {
  _leg->ActivateReaction();
  _markAbrasion->SetColor(_newColorAbrasion);
  MoveTo(transform(), _startPosition, 1).OnDone({this, &Antiseptic::PutAway});
}

void Antiseptic::PutAway() {
  ItemEndedWork();
  SetEnabled(false);
  Get<DragIndex>()->SetEnabled(false);
  object().SetActive(false);
}

// --- Splinter ---

void Splinter::EnableAction(bool flag) {
  Item::EnableAction(flag);
  if (!flag) return;
  Transform& tweezers = _tweezersDrag->transform();
  Get<Collider>()->SetEnabled(true);
  tweezers.Get<Collider>()->SetEnabled(true);
  tweezers.SetLocalScale(1);
  OfferOnItsWay(
      LocalMoveTo(tweezers, _startPoinTweezers->position(), 0.5f).Eased(Ease::OutBack).Delay(1),
      *_tweezersDrag);
  StartShowPrompt(Get<ParametersPrompt>(), tweezers, transform().position());
}

void Splinter::Taken(Transform& point, float) {
  StopShowPrompt();
  transform().SetParent(point.object().parent());
  LocalMoveTo(transform(), point.localPosition(), 0.1f);
  if (_isEnabled) Action();
  _leg->ActivateReaction();
  PatientFace::TakeHeartOnStage();
}

void Splinter::Action() {
  StopShowPrompt();
  Item::Action();
  ItemEndedWork();
}

// --- TraySplinter ---

void TraySplinter::EnableAction(bool flag) {
  if (flag) {
    transform().SetLocalScale(1);
    StartMove().OnDone({this, [this] { _canTake = true; }});
  }
  Item::EnableAction(flag);
}

Tween TraySplinter::StartMove() {
  return MoveTo(transform(), _startPoint->position(), 1).Eased(Ease::OutBack, 0.5f).Delay(0.5f);
}

Tween TraySplinter::FinalMove() {
  return MoveTo(transform(), _finalPoint->position(), 1).Delay(0.5f);
}

void TraySplinter::OnTouching(Collider& other) {
  if (!_canTake || !_isEmpty) return;
  _currentTaker = other.Get<DragDropSystem::Taker>();
  if (!_currentTaker || !_currentTaker->GetCurrentItem()) return;
  _currentTaker->GetCurrentItem()->Taken(*_pointSplinter, 0.5f);
  Action();
  _isEmpty = false;
  OnFilled();
}

void TraySplinter::Action() {
  Item::Action();
  StartRoutine(Leave());
}

Routine TraySplinter::Leave() {
  if (const auto drag = _currentTaker->Get<DragDropSystem::SimpleDrag>()) drag->SetEnabled(false);
  co_yield FinalMove();
  co_yield MoveTo(_currentTaker->transform(), _finalPoint->position(), 1);
  _currentTaker->object().SetActive(false);
  ItemEndedWork();
  object().SetActive(false);
}

// --- Patch ---

void Patch::EnableAction(bool flag) {
  Item::EnableAction(flag);
  if (!flag) return;
  FadeIn(_dropSlotIndexPatch->object());
  OfferOnItsWay(MoveTo(transform(), _positionToStartMove->position(), _durationMove),
                *_dragIndexPatch, {promptHelper.get(), &ShowPromptHelper::ShowPrompt});
}

void Patch::OnPointerDown() {
  promptHelper->StopPrompt();
  Item::Action();
}

void Patch::Action() {
  const Ref<CharacterSelector> stage = CharacterSelector::s_instance;
  ShoutForJoy(*stage->characterAnimatorController(), AnimatorParameters::SittingJoy);
  _dragIndexPatch->OnDelivered -= {this, &Item::Action};
  if (IsDoll(stage->GetCurrentCharacter())) {
    _patchOnHand->transform().SetLocalScale({0.3f, 0.3f, 1});
  }
  _patchOnHand->SetActive(true);
  After(RealSeconds(0.5f), {this, &Item::ItemEndedWork});
}

}  // namespace Tavimor::EmergencyRoom::Splinter
