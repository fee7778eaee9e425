#include "Game/Scripts/GeneralInspection/FindObjectMinigame/FindObjects.h"

#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/SayInstead.h"
#include "audio/AudioController.h"

namespace Tavimor::GeneralInspection {

// --- ItemOnTable ---

void ItemOnTable::OnEnabled() {
  _grip.Remember(*this);
  startPoint = transform().position();
}

Ref<Transform> ItemOnTable::Place() const {
  if (isRightChoise) return nullptr;
  for (const auto& shadow : FindAllInScenes<Shiluette>()) {
    if (shadow->instrumentType == instrumentType) return shadow->transform();
  }
  return nullptr;
}

Routine ItemOnTable::SetInteractive() {
  co_yield Seconds(1);
  isIneractible = !isRightChoise;
}

void ItemOnTable::OnPointerDown(PointerEvent&) {
  if (!isIneractible) return;
  OnDown();
  _grip.PickUp();
}

void ItemOnTable::OnDrag(PointerEvent& event) {
  if (isIneractible) _grip.Follow(event);
}

void ItemOnTable::OnPointerUp(PointerEvent&) {
  if (!std::exchange(isIneractible, false)) return;
  OnUp();
  _grip.LetGo();
  if (_target) {
    FadeOut(_target->object());
    const auto arrived = [this] { CompleteAction(*_target); };
    MoveTo(transform(), _target->position(), 0.5f).OnDone({this, arrived});
  } else {
    StartRoutine(FlyBack());
  }
}

Routine ItemOnTable::FlyBack() {
  _isMoveToStart = true;
  co_yield MoveTo(transform(), startPoint, 0.3f);
  _isMoveToStart = false;
  _grip.Lower();
  isIneractible = true;
}

void ItemOnTable::OnTouchBegan(Collider& other) {
  const auto shadow = other.Get<Shiluette>();
  if (!_isMoveToStart && shadow && shadow->instrumentType == instrumentType)
    CompleteAction(shadow->transform());
}

void ItemOnTable::CompleteAction(Transform& shadow) {
  if (std::exchange(isRightChoise, true)) return;
  OnUp();
  AudioController::PlaySound("Drop");
  _grip.LetGo();
  MoveTo(transform(), shadow.position(), 0.15f);
  isIneractible = false;
  _grip.SetOrder(4);
  OnRightChoise();
  FadeOut(shadow.object());
}

// --- FindObjectsMinigameController ---

void FindObjectsMinigameController::OnEnabled() {
  OpenNextView();
  OnEnableFindObjectsMinigame();
  LookAt(transform().position());
  Hear(ItemOnTable::OnRightChoise, {this, &FindObjectsMinigameController::CheckEndOfMinigame});
}

void FindObjectsMinigameController::OnDisabled() { LookAt(Vec2(0)); }

Routine FindObjectsMinigameController::Introduce() {
  MoveTo(*_silhuettePanel, _panelTarget->position(), 1);
  co_yield Seconds(1);
  PointAtNextThing();
  co_yield SayInstead("qm_hosp-123");
  if (countOnFindingObjects < kToFind) co_yield AudioController::PlayVoice("qm_hosp-79");
}

void FindObjectsMinigameController::PointAtNextThing() {
  for (const auto& thing : FindAllInScenes<ItemOnTable>()) {
    if (thing->Place()) return StartPrompt(*thing, Get<ParametersPrompt>());
  }
  StopShowPrompt();
}

void FindObjectsMinigameController::CheckEndOfMinigame() {
  PointAtNextThing();
  if (++countOnFindingObjects == kToFind) StartRoutine(DisableMinigame());
}

Routine FindObjectsMinigameController::DisableMinigame() {
  co_yield Seconds(1);
  OpenNextView();
  OnCompleteFindObjectsMinigame();
  object().SetActive(false);
}

}  // namespace Tavimor::GeneralInspection
