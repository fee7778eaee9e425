#include "Game/Scripts/UI/FinalPanels.h"

#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/PatientFace.h"
#include "Game/Scripts/SceneSwitcher.h"
#include "Game/Scripts/TaskLine.h"
#include "audio/AudioController.h"

namespace Tavimor {

void FinalPanelCameraRenderer::Show() {
  TaskLine::Forget();
  _finalPanelUI->SetActive(true);
  PatientFace::CureOnStage();
}

void FinalPanelButton::OnPointerClick(PointerEvent&) {
  AudioController::PlaySound("Button - Click");
  SceneSwitcher::FinishOrGoBack();
}

void FinalSceneButtonUI::OnEnabled() {
  Hear(Get<Button>()->OnClick, {this, &FinalSceneButtonUI::SwitchScene});
}

void FinalSceneButtonUI::SwitchScene() { SceneSwitcher::FinishScene(); }

void FinalPanel::OnStarted() {
  if (!_visualPanel) _visualPanel = transform();
  _defaultScale = _visualPanel->localScale();
  _visualPanel->SetLocalScale(0);
  if (!_backPanel) return;
  _scaleBack = _backPanel->localScale();
  _backPanel->SetLocalScale(0);
}

void FinalPanel::Show(Vec3 position) {
  AudioController::PlaySound("WellDone panel");
  if (_backPanel) {
    _backPanel->SetLocalScale(_scaleBack);
    Reveal(_backPanel->object(), 0.35f);
  }
  transform().SetPosition(position);
  ScaleTo(*_visualPanel, _defaultScale, 0.8f)
      .Eased(Ease::OutBack)
      .OnDone({this, [this] {
                 if (_animatorEffect) _animatorEffect->SetEnabled(true);
               }});
}

Tween FadePanel::FadeBackground(int sortingLayerPanel, float alfa, float duration) {
  object().SetActive(true);
  Get<Canvas>()->SetOrder(sortingLayerPanel);
  return FadeTo(*GetInChildren<Image>(), alfa, duration);
}

}  // namespace Tavimor
