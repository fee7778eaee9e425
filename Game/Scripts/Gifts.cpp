#include "Game/Scripts/Gifts.h"

#include "Game/Scripts/RemoteConfig/RemoteConfigScript.h"
#include "Game/Scripts/UI/FinalPanels.h"
#include "Game/Scripts/UI/UIGiftCoins.h"

namespace Tavimor {

using HospitalHall::UIGiftCoins;

namespace {

int SizeOfGift() {
  const auto remote = RemoteConfigScript::Instance();
  if (!remote) return 20;
  return remote->MinigameSettings && !remote->MinigameSettings->isMinigameSettings ? 20 : 50;
}

}  // namespace

void SwitchSceneAfterGift::OnEnabled() {
  Hear(SwitchSceneWithGift, {this, &SwitchSceneAfterGift::ShowGift});
  Hear(UIGiftCoins::OnGiftDisabled, {this, &SwitchSceneAfterGift::SwitchScene});
}

void SwitchSceneAfterGift::ShowGift() {
  _canvasCoins->SetActive(true);
  CoinGift::MakeGift(SizeOfGift());
}

void SwitchSceneAfterGift::SwitchScene() { FinalPanelCameraRenderer::OnShowFinalPanel(); }

}  // namespace Tavimor
