#include "services/RateMePanel.h"

namespace RateMePlugin {
namespace {

constexpr float kFaint = 100 / 255.0f;

void SetOpacityOf(Image& image, float opacity) {
  image.SetColour(image.colour().WithAlpha(opacity));
}

}  // namespace

void PanelScript::OnEnabled() {
  RateMeModule::OnPanelOpened();
  Image& background = *Get<Image>();
  SetOpacityOf(background, 0);
  FadeTo(background, kFaint, 1);
  JXT::OrderedViewsManager::AddView(this, order);
  RateMeModule::PlaySound(true);
}

void PanelScript::OnDisabled() {
  RateMeModule::PlaySound(false);
  JXT::OrderedViewsManager::RemoveView(this);
}

void StarScript::OnEnabled() {
  SetActive(false);
  Hear(OnStarClicked, {this, &StarScript::CheckIfActive});
}

void StarScript::OnPointerDown(PointerEvent&) {
  RateMeModule::OnRateStarClicked(positive);
  OnStarClicked(positive, transform().position().x);
}

void StarScript::SetActive(bool lit) { SetOpacityOf(*starImage, lit ? 1 : kFaint); }

void RateButtonScript::OnEnabled() {
  if (ignoreStars) return;
  SetReady(false);
  Hear(StarScript::OnStarClicked, {this, &RateButtonScript::Wake});
}

void RateButtonScript::SetReady(bool ready) {
  btn->SetInteractable(ready);
  if (animator) animator->SetEnabled(ready);
  if (const auto face = GetInChildren<Image>()) SetOpacityOf(*face, ready ? 1 : kFaint);
}

void RateButtonScript::OnPointerClick(PointerEvent&) {
  if (ignoreStars) RateMeModule::positive = true;
  if (btn->interactable()) RateMeModule::OnRateButtonClicked();
}

}  // namespace RateMePlugin
