#include "Game/Scripts/Gifts.h"

#include "Game/Scripts/Bank.h"
#include "Game/Scripts/Coins.h"
#include "Game/Scripts/RemoteConfig/RemoteConfigScript.h"
#include "Game/Scripts/UI/FinalPanels.h"
#include "Game/Scripts/UI/UIGiftCoins.h"

namespace Tavimor {

using HospitalHall::UIGiftCoins;

namespace {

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
  Hear(Earned, {this, [this] { _owed = SizeOfGift(); }});
  Hear(GivenUp, {this, &SwitchSceneAfterGift::TakeBack});
  Hear(Program::Paused(), {this, [this](bool) { PayInTime(); }});  // it may be ended there
}

void SwitchSceneAfterGift::PayInTime() {
  if (_owed == 0) return;
  Bank::AddCoins(_owed);
  _paid += std::exchange(_owed, 0);
}

void SwitchSceneAfterGift::TakeBack() {
  _owed = 0;
  Bank::SpendCoins(std::exchange(_paid, 0));
}

void SwitchSceneAfterGift::ShowGift() {
  _owed = 0;
  _canvasCoins->SetActive(true);
  CoinGift::MakeGift(SizeOfGift());
  CoinGift::OnPaidBefore(std::exchange(_paid, 0));
}

void SwitchSceneAfterGift::SwitchScene() { FinalPanelCameraRenderer::OnShowFinalPanel(); }

}  // namespace Tavimor
