#include "Game/Scripts/UI/FinalPanels.h"

#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/LastWord.h"
#include "Game/Scripts/NeedController.h"
#include "Game/Scripts/PatientFace.h"
#include "Game/Scripts/SceneSwitcher.h"
#include "Game/Scripts/TaskLine.h"
#include "audio/AudioController.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Controls.h"

namespace Tavimor {

void FinalPanelCameraRenderer::Show() {
  TaskLine::Forget();
  _finalPanelUI->SetActive(true);
  PatientFace::CureOnStage();
  const bool thanksInTheHall = CharacterSelector::s_instance &&
                               NeedController::IsCured(CharacterSelector::GetCharacterStatic());
  if (!thanksInTheHall || !_praiseVoice.empty()) LastWord::Praise(_praiseVoice);
}

void LastView::Show() {
  constexpr float kSeconds = 1.2f;
  const Vec3 place(Vec2(transform().position()), _cameraModificator->startPos.z);
  _cameraModificator->Move(place, kSeconds, Ease::InOutSine);
  _cameraModificator->Zoom(_cameraModificator->ortographicSize() * _zoom, kSeconds,
                           Ease::InOutSine);
}

void BesideTheWork::OnEnabled() {
  RectTransform& rect = *Get<RectTransform>();
  _screen = rect.parent()->Get<RectTransform>()->size();
  const auto panel = FindInScenes<FinalPanelCameraRenderer>();
  if (!panel) return;
  constexpr float kUnit = 108, kWide = 1920;  // in the canvas: one of the view's, a 16:9 screen
  rect.SetLocalScale(_scale * std::min(1.0f, _screen.x / kWide));
  const Vec2 room = (_screen - rect.size() * Vec2(rect.localScale())) / 2.0f;
  rect.SetAnchoredPosition(
      glm::clamp(kUnit * Vec2(panel->transform().localPosition()), -room, room));
}

void BesideTheWork::OnFrame() {  // a window may change its shape
  if (_screen != transform().parent()->Get<RectTransform>()->size()) OnEnabled();
}

void FinalPanelButton::OnPointerClick(PointerEvent&) {
  AudioController::PlaySound("Button - Click");
  FadeOut(object());
  LastWord::GoOn();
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
  LastWord::Praise();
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
