#pragma once

#include "Game/Scripts/DrawAndErase/ControllerMask.h"

namespace Tavimor::XRay {

// A bar that fills from the left, and slides into view and out of it when its room says
// so; the template UI/Slider.
class UISlider : public Component {
  SCENE(UISlider, Component, controllerMaskAnotherSprite, _bottomPoint, _topPoint, _slider,
        SetValue, MoveDown, MoveUp)

 public:
  void SetValue(float newValue) { _slider->SetHiddenRight(1 - newValue); }  // 0 to 1
  void ShowPersentOfDrawing(float persent) { SetValue(persent); }
  void MoveDown();  // into view
  void MoveUp();    // out of it, full
  const Ref<SpriteRenderer>& Slider() const { return _slider; }

 private:
  // Whose painted share it shows once it has come down; may be none.
  Maybe<DrawAndErase::ControllerMaskAnotherSprite> controllerMaskAnotherSprite;
  Ref<Transform> _bottomPoint, _topPoint;  // shown, hidden
  Ref<SpriteRenderer> _slider;             // the filling
};

}  // namespace Tavimor::XRay
