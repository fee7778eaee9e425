#include "Game/Scripts/Ambulance/GeneralAmbulance/BuyButton.h"

#include "Game/Scripts/Ambulance/Storage/DateText.h"
#include "Game/Scripts/Bank.h"
#include "Game/Scripts/SceneLoader.h"
#include "audio/AudioController.h"
#include "services/AdsManager.h"
#include "services/CurrencyChecker.h"

namespace Tavimor::AmbulanceGeneral {

// --- BuyButton ---

void BuyButton::OnEnabled() {
  Hear(ShopController::BuyConfirmed, {this, &BuyButton::UnlockScene});
  Hear(_timeToReset->TimerFinished, {this, &BuyButton::SetForBuy});
}

void BuyButton::OnPointerClick(PointerEvent&) {
  AudioController::PlaySound("Button - Click");
  if (_product) ClickBuyButton(_product, isFree);
}

void BuyButton::InitParameters() {
  constexpr double kOpenFor = 4 * DateText::kHour;
  _product->InitParameters();
  if (!_product->IsBought()) return SetForBuy();

  const auto elapsed = DateText::SecondsSince(_product->PurchaseDate());
  // It has been paid for: where nobody can tell when, its time begins now.
  if (!elapsed || *elapsed < 0) return UnlockScene(_product->SceneProduct());
  *elapsed > kOpenFor ? SetForBuy() : SetTimerToReset();
}

void BuyButton::UnlockScene(SceneProduct place) {
  if (place != _product->SceneProduct()) return;
  _product->SetParameters(true, DateText::Now());
  SetTimerToReset();
  Purchased(false);
}

void BuyButton::SetForBuy() {
  Purchased(true);
  _product->SetParameters(false, " ");
  _timeToReset->SetEnabled(false);
}

void BuyButton::SetTimerToReset() {
  Purchased(false);
  _timeToReset->SetEnabled(true);
  _timeToReset->StartTimer(DateText::SecondsSince(_product->PurchaseDate()).value_or(0));
}

// --- ButtonVisual ---

void ButtonVisual::SetParameters(bool forSale) {
  _price->SetText(std::to_string(_button->Product().Price()));
  _price->object().SetActive(forSale);
  _backPrice->SetActive(forSale);
  _coin->SetActive(forSale);
  _clock->SetActive(!forSale);
  _backSprite->SetPicture(forSale ? _backNotBought : _backBought);
}

// --- ShopController ---

void ShopController::OnEnabled() {
  Hear(BuyButton::ClickBuyButton, {this, &ShopController::CheckingEnoughCoins});
}

void ShopController::CheckingEnoughCoins(std::shared_ptr<Product> product, bool isFree) {
  if (_waitsForAdvert) return;
  if (product->IsBought() || isFree) {
    JXT::SceneLoader::SwitchToScene(product->TargetScene());
  } else if (Bank::GetCoins() >= product->Price()) {
    ConfirmBuy(*product);
  } else if (CurrencyChecker::IsRussianUser()) {
    OfferAdvert(product);
  }
}

void ShopController::ConfirmBuy(const Product& product) {
  Bank::SpendCoins(product.Price());  // nothing if an advert has paid for it
  BuyConfirmed(product.SceneProduct());
}

void ShopController::OfferAdvert(std::shared_ptr<Product> product) {
  _waitsForAdvert = true;
  const auto watched = [this, product] {
    _waitsForAdvert = false;
    ConfirmBuy(*product);
  };
  JXT::AdsManager::ShowRewardedAd({this, watched}, {this, [this] { _waitsForAdvert = false; }});
}

}  // namespace Tavimor::AmbulanceGeneral
