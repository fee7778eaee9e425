#pragma once

#include "engine/interface/Controls.h"

namespace JXT {

namespace RectTransformUtils {
// So that it grows and turns about its middle; it stays where it is.
inline void CenterPivot(RectTransform& rt) { rt.MovePivot(Vec2(0.5f)); }
}  // namespace RectTransformUtils

// The bases of what sits beside a button or a toggle and acts on it. Both let the animator there
// run on while the game is paused.

class ButtonClickHandler : public Component {
  SCENE(ButtonClickHandler, Component, center_pivot)

 protected:
  void OnCreated() override;
  virtual void OnButtonClick() = 0;

  Ref<Button> button;
  Ref<RectTransform> rectTransform;

 private:
  bool center_pivot = true;
};

class ToggleButton : public Component {
  SCENE(ToggleButton, Component, center_pivot, SetToggle)

 public:
  void SetToggle(bool param);

 protected:
  void OnCreated() override;
  virtual void OnValueChanged(bool val) = 0;

  Ref<Toggle> toggle;
  Ref<RectTransform> rectTransform;

 private:
  bool center_pivot = true;
};

// Turns its object by the same angles in every frame.
class EndlessRotation : public Component {
  SCENE(EndlessRotation, Component, current_speed)

 public:
  Vec3 current_speed{0, 0, 1};  // degrees a frame, about its own axes

 private:
  void OnFrame() override;
};

}  // namespace JXT
