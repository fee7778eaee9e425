#include "Game/Scripts/UI/UIGiftCoins.h"

#include "Game/Scripts/Bank.h"
#include "Game/Scripts/Effects/Pulse.h"
#include "Game/Scripts/Gifts.h"
#include "audio/AudioController.h"

namespace Tavimor::HospitalHall {

void GiftPanel::OnEnabled() { Hear(CoinGift::OnMakeGift, {this, &GiftPanel::ShowPanel}); }

void GiftPanel::OnDisabled() {
  _isActive = false;
  Bank::Pay(CoinGift::kName);
}

void GiftPanel::ShowPanel(int coins) {
  Bank::Owe(CoinGift::kName, coins);
  StartRoutine(Show(coins));
}

Routine GiftPanel::Show(int coins) {
  if (_isActive) co_yield Until([this] { return !_isActive; });
  _isActive = true;
  if (_globalSceneInteraction) _globalSceneInteraction->DisableSceneInteraction();
  _coinText->SetText(Join("+", coins));
  co_yield Present(coins);
  if (_globalSceneInteraction) _globalSceneInteraction->EnableSceneInteraction();
  _isActive = false;
  Finished();
}

Routine GiftPanel::Pay(int coins, Transform& shown) {
  const Vec3 start = shown.localPosition();
  if (_coinPanel) MoveTo(shown, Vec2(_coinPanel->position()), 0.5f);
  co_yield Seconds(0.5f);
  if (_coinPanel) Bounce(*_coinPanel, 1.1f, 0.2f);
  Bank::Pay(CoinGift::kName, coins);
  shown.SetLocalPosition(start);
}

Wait GiftPanel::WaitForTap(float atMost) {
  _touched = false;
  const double end = Time::Now() + atMost;
  return Until([this, end] { return _touched || Time::Now() >= end; });
}

Routine UIGiftCoins::Present(int coins) {
  AudioController::PlaySound("ShowGift");
  _animator->ResetTrigger("Hide");
  _animator->SetTrigger("Show");
  co_yield Seconds(1);
  AudioController::PlaySound("WellDone stars");
  co_yield WaitForTap(4);

  AudioController::PlaySound("AddCoins");
  _animator->ResetTrigger("Show");
  _animator->SetTrigger("Hide");
  co_yield Pay(coins, *_coins);
  co_yield Seconds(0.5f);
}

Routine UIGift::Present(int coins) {
  AudioController::PlaySound("Tadam");
  _fadePanel->SetActive(true);
  FadeTo(*_fadePanel->Get<Image>(), 0.5f, 0.5f);
  _giftRoot->SetLocalScale(0);
  _giftRoot->object().SetActive(true);
  ScaleTo(*_giftRoot, 1, 0.5f);
  co_yield WaitForTap(5);

  const bool byHand = _touched;
  if (byHand) AudioController::PlaySound("ShowGift");
  _animator->SetTrigger("Open");
  _textRoot->object().SetActive(true);
  ScaleTo(*_textRoot, 1, 0.5f);
  co_yield Seconds(1);
  AudioController::PlaySound("WellDone stars");
  if (byHand) {
    co_yield WaitForTap(5);
    if (!_touched) co_yield TapByHand();
    AudioController::PlaySound("HideGift");
  }

  _animator->SetTrigger("Close");
  ScaleTo(*_textRoot, 0, 0.5f).Eased(Ease::InCubic);
  co_yield Pay(coins, *_textRoot);
  _textRoot->object().SetActive(false);
  co_yield Seconds(2);
  FadeTo(*_fadePanel->Get<Image>(), 0, 0.5f);
  co_yield ScaleTo(*_giftRoot, 0, 0.5f);
  _giftRoot->object().SetActive(false);
  _fadePanel->SetActive(false);
}

Routine UIGift::TapByHand() {
  co_yield ScaleTo(*_hand, 1, 0.4f);
  co_yield ScaleTo(*_hand, 0.8f, 0.2f);
  ScaleTo(*_hand, 0, 0.4f).Delay(0.2f);
}

}  // namespace Tavimor::HospitalHall
