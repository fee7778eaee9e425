#include "core/Runtime/GUI/ButtonClickHandler.h"

namespace JXT {
namespace {

Ref<RectTransform> Prepare(Component& control, bool center_pivot) {
  if (auto animator = control.Get<Animator>()) animator->SetRealTime(true);
  auto rect = control.Get<RectTransform>();
  if (center_pivot && rect) RectTransformUtils::CenterPivot(*rect);
  return rect;
}

}  // namespace

void ButtonClickHandler::OnCreated() {
  rectTransform = Prepare(*this, center_pivot);
  button = Get<Button>();
  button->OnClick += {this, &ButtonClickHandler::OnButtonClick};
}

void ToggleButton::OnCreated() {
  rectTransform = Prepare(*this, center_pivot);
  toggle = Get<Toggle>();
  toggle->OnChanged += {this, &ToggleButton::OnValueChanged};
}

void ToggleButton::SetToggle(bool param) { toggle->Set(param); }

void EndlessRotation::OnFrame() {
  transform().SetLocalAngles(transform().localAngles() + current_speed);
}

}  // namespace JXT
