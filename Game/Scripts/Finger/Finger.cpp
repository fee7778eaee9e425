#include "Game/Scripts/Finger/Finger.h"

#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/TaskLine.h"
#include "engine/interface/Canvas.h"

namespace Tavimor {

namespace {
constexpr float kFade = 0.2f;  // seconds
}

void Finger::OnEnabled() {
  AnimationRun::OnEnabled();
  Reveal(object(), kFade);
  if (const auto inInterface = Get<CanvasGroup>()) {
    inInterface->SetOpacity(0);
    FadeTo(*inInterface, 1, kFade);
  }
  Show(1);
  TaskLine::HandCame(EnumName(_parameter), &object());
}

Finger& Finger::Show(FingerAnimation newParameter, int count) {
  _parameter = newParameter;
  object().SetActive(true);
  Run(EnumName(std::exchange(_shown, newParameter)), EnumName(newParameter), count);
  return *this;
}

Finger& Finger::OnComplete(FingerAnimationCallback callback) {
  animationCallback = std::move(callback);
  return *this;
}

void Finger::Hide() { FadeOut(object(), kFade); }

}  // namespace Tavimor
