#include "Game/Scripts/HospitalHall/UIGiftCoins.h"

#include "Game/Scripts/Bank.h"
#include "Game/Scripts/Gifts.h"
#include "audio/AudioController.h"

namespace Tavimor::HospitalHall {

void UIGiftCoins::OnEnabled() { CoinGift::OnMakeGift += {this, &UIGiftCoins::ShowPanel}; }

void UIGiftCoins::OnDisabled() {
  CoinGift::OnMakeGift -= {this, &UIGiftCoins::ShowPanel};
  _isActive = false;
  Pay(_owed);
}

// A gift that was paid when the panel was switched off may still come to its end.
void UIGiftCoins::Pay(int coins) {
  coins = std::min(coins, _owed);
  _owed -= coins;
  if (coins > 0) Bank::AddCoins(coins);
}

void UIGiftCoins::ShowPanel(int coins) {
  _owed += coins;
  StartRoutine(Show(coins));
}

Routine UIGiftCoins::Show(int coins) {
  co_yield Until([this] { return !_isActive; });
  _isActive = true;
  AudioController::PlaySound("ShowGift");
  _coinText->SetText(Join("+", coins));
  _animator->ResetTrigger("Hide");
  _animator->SetTrigger("Show");
  co_yield Seconds(1);

  AudioController::PlaySound("WellDone stars");
  _touched = false;
  const double closing = Time::Now() + 4;
  co_yield Until([this, closing] { return _touched || Time::Now() >= closing; });

  AudioController::PlaySound("AddCoins");
  _animator->ResetTrigger("Show");
  _animator->SetTrigger("Hide");
  co_yield Seconds(0.5f);
  Pay(coins);
  co_yield Seconds(0.5f);
  _isActive = false;
  OnGiftDisabled();
}

}  // namespace Tavimor::HospitalHall
