#include "Game/Scripts/XRayCabinet/Organs.h"

#include "Game/Scripts/XRayCabinet/Joistick.h"
#include "audio/AudioController.h"

namespace Tavimor::XRay {

// --- Organs ---

void Organs::OnEnabled() {
  spriteRenderer = Get<SpriteRenderer>();
  Hear(Joistick::OnMoveJoistick, {this, &Organs::Joistick_OnMoveJoistick});
}

void Organs::Joistick_OnMoveJoistick(float alpha) {
  if (!isProblem) return;
  spriteRenderer->SetColour(spriteRenderer->colour().WithAlpha(std::min(alpha, 1.0f)));
}

Routine Organs::ShowProblem() {
  spriteRenderer->SetEnabled(false);
  _coloredGO->SetActive(true);
  spriteRenderer->SetColour(spriteRenderer->colour().WithAlpha(1));
  FadeTo(*spriteRenderer, 0, 1);
  co_yield Seconds(1);
  Complain();
}

// --- Lungs ---

void Lungs::Complain() {
  AudioController::PlaySound("LungsProblem");
  ChangeAlpha(1);
}

// --- Stomach ---

void Stomach::OnEnabled() {
  Organs::OnEnabled();
  _coloredGO_SR = _coloredGO->Get<SpriteRenderer>();
}

void Stomach::Complain() {
  AudioController::PlaySound("StomackProblem");
  StartRoutine(Throb());
}

Routine Stomach::Throb() {
  while (true) {
    ChangeColor();
    co_yield Seconds(4);
  }
}

void Stomach::ChangeColor() {
  Sequence(this)
      .Then(ColourTo(*_coloredGO_SR, Colour{1, 0, 0, 1}, 2).Eased(Ease::Linear))
      .Then(ColourTo(*_coloredGO_SR, Colour{1, 1, 1, 1}, 2).Eased(Ease::Linear));
}

// --- Skeleton ---

void Skeleton::OnEnabled() { Hear(Joistick::OnCompleteMoveJoistic, {this, &Skeleton::Show}); }

void Skeleton::Show() {
  SpriteRenderer& bones = *Get<SpriteRenderer>();
  bones.SetColour(bones.colour().WithAlpha(1));
}

}  // namespace Tavimor::XRay
