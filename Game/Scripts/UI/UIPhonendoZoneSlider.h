#pragma once

namespace Tavimor::GeneralInspection {

// A bar that fills from the left; the template Rooms/ListeningBar. It stays where it is put,
// unless its room moves it.
class UIPhonendoZoneSlider : public Component {
  SCENE(UIPhonendoZoneSlider, Component, _slider, _topCenterPoint, SetValue, MoveDown, MoveUp)

 public:
  void SetValue(float value) { _slider->SetHiddenRight(1 - value); }  // 0 is empty, 1 full
  void MoveDown();
  void MoveUp();

 protected:
  void OnEnabled() override { _startPoint = transform().position(); }

 private:
  Ref<SpriteRenderer> _slider;
  Maybe<Transform> _topCenterPoint;  // it comes down to this height; none if it stands there
  Vec3 _startPoint{0};
};

}  // namespace Tavimor::GeneralInspection
