#include "Game/Scripts/UI/UISlider.h"

namespace Tavimor::XRay {

void UISlider::MoveDown() {
  if (controllerMaskAnotherSprite) {
    controllerMaskAnotherSprite->cameraMasks().at(0)->OnInteractiveMask +=
        {this, &UISlider::ShowPersentOfDrawing};
  }
  MoveTo(transform(), _bottomPoint->position(), 0.5f);
}

void UISlider::MoveUp() {
  SetValue(1);
  MoveTo(transform(), _topPoint->position(), 0.5f);
}

}  // namespace Tavimor::XRay
