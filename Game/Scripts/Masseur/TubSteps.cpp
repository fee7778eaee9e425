#include "Game/Scripts/Masseur/TubSteps.h"

#include "Game/Scripts/Masseur/AromaOil.h"
#include "audio/AudioController.h"

namespace Tavimor::Masseur {

void Boutle::OnEnabled() {
  MasseurItem::OnEnabled();
  Hear(_pimsy->OnPlaceBath, {this, &Boutle::StartAction});
}

void Boutle::ClickAction(bool isScaleToStart) {
  MasseurItem::ClickAction(isScaleToStart);
  StartRoutine(FillBath());
}

Routine Boutle::FillBath() {
  co_yield MoveTo(transform(), _bathPoint->position(), 0.5f);
  SetStartLayer();
  const PlayingSound water = AudioController::PlaySound("AddWater").Loop(true);
  _animator->SetBool("Pour", true);
  OnFill();
  co_yield Seconds(1.767f);
  water.Stop();
  OnEnableNextMasseurItem();
  MoveToStart(0.5f);
}

void TippingItem::ClickAction(bool isScaleToStart) {
  MasseurItem::ClickAction(isScaleToStart);
  MoveTo(transform(), _bathPoint->position(), 0.5f).OnDone({this, &TippingItem::Open});
}

void TippingItem::Open() {
  SetStartLayer();
  _animator->SetBool("Close", false);
  _animator->SetBool("Open", true);
}

void TippingItem::EnterAnimation(const std::string& state) {
  if (state == "Open") StartRoutine(FillTheBath());
}

Routine TippingItem::FillTheBath() {
  AudioController::PlaySound(Sound());
  _animator->SetBool("Open", false);
  co_yield Seconds(2);
  _particleLiquid->Play();
  OnReachedTub();
  co_yield Seconds(1);
  _particle->Stop();
  _animator->SetBool("Close", true);
}

void TippingItem::ExitAnimation(const std::string& state) {
  if (!live()) return;  // the room is being left
  if (state == "Open") {
    _particle->Play();
    ScaleTo(*_inside, 0, 2.5f).Eased(Ease::InQuad);
  } else if (state == ClosingState()) {
    OnEnableNextMasseurItem();
    MoveToStart(0.5f).OnDone({this, &TippingItem::OnBackInPlace});
  }
}

void Salt::OnPointerUp(PointerEvent& event) {
  MasseurItem::OnPointerUp(event);
  if (!isIneractible) return;
  _toTub.Kill();
  _toTub = MoveTo(transform(), _bathPoint->position(), 0.5f);
  _toTub.OnDone({this, [this] { AskForHand(object()); }});
}

void Salt::ClickAction(bool) {
  MasseurItem::ClickAction(true);
  _toTub.Kill();
  _pouring = StartRoutine(Pour());
}

Routine Salt::Pour() {
  co_yield MoveTo(transform(), _bathPoint->position(), 1);
  SetLayer(2);
  _particle->Play();
  After(Seconds(2.2f), {this, [this] { _particle->Stop(); }});
  AudioController::PlaySound("AddSaltIntoWater");
  Get<Animator>()->SetTrigger("FallSalt");

  co_yield RealSeconds(2);
  OnFillBath();
  _particleLiquid->Play();

  co_yield RealSeconds(1);
  _particle->transform().SetParent(*_root);
  Get<Animator>()->SetTrigger("FallSaltBack");
  SetStartLayer();
  MoveToStart(1).OnDone({this, [this] { _particleLiquid->Stop(); }});
  OnEnableNextMasseurItem();
}

void LiquidColor::OnEnabled() {
  Hear(Boutle::OnFill, {this, &LiquidColor::FillLiquid});
  Hear(GreenBoutle::OnFillBath, {this, &LiquidColor::GreenBoutleFill});
  Hear(Salt::OnFillBath, {this, &LiquidColor::SaltFill});
  Hear(AromaOil::OnFillBath, {this, &LiquidColor::OilFill});
}

void LiquidColor::ChangeLiqiudColor(Colour colour) {
  for (const auto& liquid : _liqids) liquid->DoColor(colour, 1);
}

}  // namespace Tavimor::Masseur
