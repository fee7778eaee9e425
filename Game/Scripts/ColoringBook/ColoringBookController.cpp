#include "Game/Scripts/ColoringBook/ColoringBookController.h"

#include "Game/Scripts/Coins.h"
#include "Game/Scripts/Gifts.h"
#include "Game/Scripts/UI/FinalPanels.h"
#include "Game/Scripts/UI/UIGiftCoins.h"
#include "audio/AudioController.h"
#include "core/Runtime/Utils/Utils.h"

namespace Tavimor::ColoringBook {

using HospitalHall::UIGiftCoins;

void FinishedPicture::ComeAlive() {
  _alive->SetActive(true);
  Get<SpriteRenderer>()->SetEnabled(false);
}

void ColoringBookController::OnEnabled() {
  Hear(UIGiftCoins::OnGiftDisabled, {this, &ColoringBookController::SwitchScene});
  Hear(_controllerMask->OnComplete, {this, &ColoringBookController::ShowGift});
  Hear(UIBrushButtons::OnClickButton, {this, &ColoringBookController::SetEraseMaterial});
}

void ColoringBookController::OnStarted() {
  StartRoutine(Invite());
  _picture = JXT::Utils::GetRandomElement(_images);
  _picture->SetActive(true);
  _controllerMask->SetSprite(*_picture);
  _controllerMask->EnableAction();
}

void ColoringBookController::OnDisabled() { _delaySceneSwitch.Cancel(); }

Routine ColoringBookController::Invite() {
  co_yield Seconds(0.5f);
  const PlayingSound greeting = AudioController::PlayVoice("qm_hosp-58");
  co_yield Seconds(1.5f);
  co_yield greeting;
  AudioController::PlayVoice("qm_hosp-59");
}

void ColoringBookController::ShowGift() {
  _controllerMask->OnComplete -= {this, &ColoringBookController::ShowGift};
  UIBrushButtons::OnClickButton -= {this, &ColoringBookController::SetEraseMaterial};
  OnHideFinger();
  _drawingArea->Finish();
  _uIPanel->HidePanel();
  constexpr float kFillsUp = 1.1f;  // seconds until the mask has painted what was left
  After(Seconds(kFillsUp), {this, [this] { _picture->Get<FinishedPicture>()->ComeAlive(); }});
  _coinsPanel->SetActive(true);
  CoinGift::MakeGift(Coins::kForAPicture);
}

void ColoringBookController::SwitchScene() {
  _coinsPanel->SetActive(false);
  _delaySceneSwitch =
      After(RealSeconds(1), {this, [] { FinalPanelCameraRenderer::OnShowFinalPanel(); }});
}

}  // namespace Tavimor::ColoringBook
