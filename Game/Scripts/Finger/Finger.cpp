#include "Game/Scripts/Finger/Finger.h"

#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/TaskLine.h"

namespace Tavimor {

void Finger::OnEnabled() {
  AnimationRun::OnEnabled();
  Reveal(object(), 0.2f);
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

void Finger::Hide() { FadeOut(object(), 0.2f); }

}  // namespace Tavimor
