#include "Game/Scripts/Ambulance/GeneralAmbulance/BuyButton.h"

#include "Game/Scripts/Ambulance/Storage/DateText.h"
#include "Game/Scripts/Bank.h"
#include "Game/Scripts/Effects/Pulsing.h"
#include "Game/Scripts/SceneLoader.h"
#include "Game/Scripts/TaskLine.h"
#include "audio/AudioController.h"
#include "engine/drawing/Shape.h"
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

std::vector<Ref<BuyButton>> BuyButton::All() {
  auto places = FindAllInScenes<BuyButton>();
  std::erase_if(places, [](const auto& place) { return !place->_product; });
  return places;
}

bool BuyButton::IsWithinReach() const { return isFree || Bank::GetCoins() >= _product->Price(); }

bool BuyButton::IsAwaited() const { return _product->IsBought() && _product->NeedsHelp(); }

void BuyButton::InitParameters() {
  constexpr double kOpenFor = kHoursOpen * DateText::kHour;
  _product->InitParameters();
  const auto elapsed = DateText::SecondsSince(_product->PurchaseDate());
  if (!_product->IsBought()) {
    // A clock that was wrong has closed it, and is right again.
    if (!elapsed || *elapsed < 0 || *elapsed >= _timeToReset->TotalSeconds()) return SetForBuy();
    _product->SetParameters(true, _product->PurchaseDate());
  }
  // It has been paid for: where nobody can tell when, its time begins now.
  if (!elapsed || *elapsed < 0) return UnlockScene(_product->SceneProduct());
  *elapsed > kOpenFor ? SetForBuy() : SetTimerToReset();
}

void BuyButton::UnlockScene(SceneProduct place) {
  if (place != _product->SceneProduct()) return;
  Fingers::ExpectSecondPress();  // who has paid is to see the place open
  _product->SetParameters(true, DateText::Now());
  SetTimerToReset();
  Purchased(false);
}

void BuyButton::SetForBuy() {
  Purchased(true);
  _product->SetParameters(false, _product->PurchaseDate());
  _timeToReset->SetEnabled(false);
}

void BuyButton::SetTimerToReset() {
  Purchased(false);
  _timeToReset->SetEnabled(true);
  _timeToReset->StartTimer(DateText::SecondsSince(_product->PurchaseDate()).value_or(0));
}

// --- ButtonVisual ---

void ButtonVisual::OnCreated() {
  for (const auto& sight : _sights->GetAllInChildren<SpriteRenderer>()) {
    SceneObject& veil = SceneObject::Make("Veil", &sight->object());
    veil.Add<Shape>();
    auto& sprite = veil.Add<SpriteRenderer>();
    sprite.SetPicture(sight->picture());
    sprite.SetOrder(sight->order());
    sprite.SetColour({1, 1, 1, 0});
    _veils.emplace_back(&sprite);
  }
}

void ButtonVisual::OnEnabled() {
  Hear(_button->Purchased, {this, &ButtonVisual::SetParameters});
  Hear(Bank::CoinsAmountChanged, {this, &ButtonVisual::SleepOrWake});
  Hear(ShopController::TooDear, {this, &ButtonVisual::ShakePrice});
}

void ButtonVisual::SetParameters(bool forSale) {
  if (std::exchange(_forSale, forSale) == forSale) return;
  const bool isSeen = _backSprite->inView() && !_change.running();
  if (isSeen) {
    _formerBack->SetPicture(_backSprite->picture());
    _formerBack->SetTint({1, 1, 1, 1});
    TintTo(*_formerBack, {1, 1, 1, 0}, 0.5f);
  }
  _backSprite->SetPicture(forSale ? _backNotBought : _backBought);
  _price->SetText(std::to_string(_button->Product().Price()));
  _change.Stop();
  _change = StartRoutine(ChangeSign(isSeen ? 0.4f : 0));
  SleepOrWake();
}

Routine ButtonVisual::ChangeSign(float seconds) {
  const auto showPrice = [this](bool show) {
    _price->object().SetActive(show);
    _backPrice->SetActive(show);
    _coin->SetActive(show);
  };
  if (*_forSale) {
    showPrice(true);
    co_yield ScaleTo(_clock->transform(), 0, seconds);
    _clock->SetActive(false);
  } else {
    _clock->SetActive(true);
    _clock->transform().SetLocalScale({0, 0, 1});
    co_yield ScaleTo(_clock->transform(), 1, seconds).Eased(Ease::OutBack);
    showPrice(false);
  }
}

void ButtonVisual::ShakePrice(SceneProduct place) {
  if (place != _button->Product().SceneProduct()) return;
  for (Transform* part : {&_backPrice->transform(), &_price->transform(), &_coin->transform()}) {
    CompleteTweens(*part);
    ShakePosition(*part, 0.5f, Vec2(0.16f, 0), 12, true, 0);
  }
}

void ButtonVisual::SleepOrWake() {
  constexpr float kPale = 0.6f;
  const bool sleeps = _forSale == true && !_button->IsWithinReach();
  sleeps ? _dreams->Play() : _dreams->Stop();
  _sights->Get<Pulsing>()->SetEnabled(!sleeps);
  for (const auto& veil : _veils) FadeTo(*veil, sleeps ? kPale : 0, 0.5f);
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
  } else {
    Refuse(*product);
  }
}

void ShopController::Refuse(const Product& product) {
  AudioController::PlaySound("NotNow");
  Fingers::ExpectSecondPress();  // who presses twice is refused once
  AskForMoreCoins(product);
}

void ShopController::AskForMoreCoins(const Product& product) {
  TooDear(product.SceneProduct());
  TaskLine::Remind("map-coins");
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
  const auto missed = [this, product] {
    _waitsForAdvert = false;
    Refuse(*product);
  };
  JXT::AdsManager::ShowRewardedAd({this, watched}, {this, missed});
}

}  // namespace Tavimor::AmbulanceGeneral
