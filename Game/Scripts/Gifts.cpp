#include "Game/Scripts/Gifts.h"

#include "Game/Scripts/Bank.h"
#include "Game/Scripts/Coins.h"
#include "Game/Scripts/RemoteConfig/RemoteConfigScript.h"
#include "Game/Scripts/UI/FinalPanels.h"
#include "Game/Scripts/UI/UIGiftCoins.h"

namespace Tavimor {

using HospitalHall::UIGiftCoins;

namespace {

constexpr const char* kGame = "Game";  // under which the bank owes its coins before the gift

int SizeOfGift() {
  const auto remote = RemoteConfigScript::Instance();
  if (!remote) return Coins::kForAGame;
  const auto& settings = remote->MinigameSettings;
  return settings && !settings->isMinigameSettings ? Coins::kForAGame : Coins::kMoreForAGame;
}

}  // namespace

void SwitchSceneAfterGift::OnEnabled() {
  Hear(SwitchSceneWithGift, {this, &SwitchSceneAfterGift::ShowGift});
  Hear(UIGiftCoins::OnGiftDisabled, {this, &SwitchSceneAfterGift::SwitchScene});
  Hear(Earned, {this, [this] { Bank::Owe(kGame, _earned = SizeOfGift()); }});
  Hear(GivenUp, {this, [this] { Bank::SpendCoins(ForgetEarned()); }});
}

void SwitchSceneAfterGift::OnDisabled() { Bank::Pay(kGame); }

int SwitchSceneAfterGift::ForgetEarned() {
  return std::exchange(_earned, 0) - Bank::TakeOut(kGame);
}

void SwitchSceneAfterGift::ShowGift() {
  _canvasCoins->SetActive(true);
  CoinGift::MakeGift(SizeOfGift());
  Bank::Owe(CoinGift::kName, -ForgetEarned());
}

void SwitchSceneAfterGift::SwitchScene() { FinalPanelCameraRenderer::OnShowFinalPanel(); }

}  // namespace Tavimor
