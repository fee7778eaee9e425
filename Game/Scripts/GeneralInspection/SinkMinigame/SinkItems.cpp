#include "Game/Scripts/GeneralInspection/SinkMinigame/SinkItems.h"

#include "Game/Scripts/Effects/Hop.h"
#include "Game/Scripts/Effects/TouchAnswers.h"
#include "Game/Scripts/SayInstead.h"
#include "audio/AudioController.h"

namespace Tavimor::GeneralInspection {

// --- Bowl ---

void Bowl::OnEnabled() {
  SinkItemsBase::OnEnabled();
  isInteractive = true;
}

void Bowl::EnableAction(bool flag) {
  SinkItemsBase::EnableAction(flag);
  SayInstead(flag ? "qm_hosp-83" : "qm_hosp-30");
  if (!flag) return;
  _inactionTimer->StartTimerNEnableNextCloudItem();
  _pimsyMover->ChangePosition();
  AskForPrompt(*this, 0.1f);
}

Routine Bowl::Settle(Arrival how) {
  WithdrawPrompt();
  Get<Collider>()->SetEnabled(false);
  _grip.Lower();
  co_yield MoveTo(transform(), _silhuette->position(), 0.5f);
  _inactionTimer->StopTimer();
  isBowlInBath = true;
  _inactionTimer->StartTimerNEnableNextCloudItem();
  if (how == Arrival::TouchedOutline) OnBowlPlaceInBath();
}

void Bowl::OnFrame() {
  if (!isBowlInBath || isBowlFilled) return;
  if (!handlesController->IsAllClosed()) {
    FillBowl();
  } else if (!std::exchange(isHelperActive, true)) {
    handlesController->StartPromptHelper();
  }
}

void Bowl::FillBowl() {
  constexpr float kBrim = 0.5f, kSpeed = 0.25f;
  const Vec3 water = waterInBowl->localPosition();
  const float level = MoveTowards(water.y, kBrim, kSpeed * Time::Delta());
  waterInBowl->SetLocalPosition({water.x, level, 0});
  if (std::abs(kBrim - level) >= 0.1f) return;
  OnBowlFull();
  handlesController->CloseAllHandles();
  isBowlFilled = true;
  CompleteAction();
}

// --- Ice ---

void Ice::OnPointerDown(PointerEvent& event) {
  SinkItemsBase::OnPointerDown(event);
  if (isInteractive) transform().SetParent(nullptr);
}

Routine Ice::PlaceIce() {
  constexpr float kDive = 0.3f;
  Get<Collider>()->SetEnabled(false);
  startPos = _silhuette->position();
  co_yield Hop(transform(), WithZ(startPos + Vec2(0, kDive), transform().position().z), 2);

  AudioController::PlaySound("IceDrop");
  _inactionTimer->StopTimer();
  _grip.Lower();
  _splash->SetTrigger("Splash");
  tweenRocking = MoveTo(transform(), WithZ(startPos), 1).Eased(Ease::OutElastic);
  _inBath = true;
  OnPutIce();
}

void Ice::Rock(int legs) {
  const Vec2 aside = Vec2(transform().position()) + Vec2(Random::Range(-0.2f, 0.2f), 0);
  tweenRocking.Kill();
  tweenRocking =
      MoveTo(transform(), WithZ(aside), 1).Eased(Ease::InBounce).Loops(legs, Loop::BackAndForth);
}

void Ice::Calm() {
  tweenRocking.Kill();
  MoveTo(transform(), WithZ(startPos), 0.1f);
}

// --- IceHolder ---

void IceHolder::OnEnabled() {
  for (const auto& ice : _ices) Hear(ice->OnPutIce, {this, &IceHolder::CubeHasLanded});
}

void IceHolder::EnableAction(bool flag) {
  SinkItemsBase::EnableAction(flag);
  if (flag) {
    _inactionTimer->StartTimerNEnableNextCloudItem();
    StartPrompt(*NextCube(), Get<ParametersPrompt>());
  }
  for (const auto& ice : _ices) ice->EnableAction(flag);
}

void IceHolder::CubeHasLanded() {
  StopShowPrompt();
  if (const auto cube = NextCube()) return StartPrompt(*cube, Get<ParametersPrompt>());
  StopPulsing();
  CompleteAction();
}

Ref<Ice> IceHolder::NextCube() const {
  const auto next = std::ranges::find_if(_ices, [](const auto& ice) { return !ice->InBath(); });
  return next == _ices.end() ? nullptr : *next;
}

// --- LiquidBowl ---

void LiquidBowl::IcesRocking(int legs) {
  for (const auto& ice : ices) ice->Rock(legs);
}

void LiquidBowl::OnBeginDrag(PointerEvent&) {
  if (!isInteractible) return;
  TouchAnswers::Use();
  IcesRocking(kEndless);
}

void LiquidBowl::OnEndDrag(PointerEvent&) {
  if (!isInteractible) return;
  for (const auto& ice : ices) ice->Calm();
}

// --- Towel ---

void Towel::EnableAction(bool flag) {
  SinkItemsBase::EnableAction(flag);
  liquidBowl->EnableAction();
  isInteractive = flag;
  if (!flag) return;
  SayInstead("qm_hosp-31");
  _inactionTimer->StartTimerNEnableNextCloudItem();
  if (Get<ParametersPrompt>()) StartPrompt(*this);
}

Routine Towel::PlaceBath() {
  StopShowPrompt();
  _inactionTimer->StopTimer();
  const Vec3 inWater = _silhuette->position();
  co_yield MoveTo(transform(), inWater, 0.3f);

  AudioController::PlaySound("WettingTowel");
  liquidBowl->IcesRocking(2);
  _grip.Lower();
  co_yield MoveYTo(transform(), inWater.y + 0.2f, 0.3f);
  co_yield MoveYTo(transform(), inWater.y, 0.3f).Loops(3, Loop::BackAndForth);

  _grip.Raise();
  waterParicle->Play();
  co_yield MoveTo(transform(), plate->position(), 1);
  _pimsyMover->ChangePosition();
  _grip.Lower();
  CompleteAction();
}

}  // namespace Tavimor::GeneralInspection
