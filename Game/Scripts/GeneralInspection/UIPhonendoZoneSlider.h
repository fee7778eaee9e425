#pragma once

#include "Game/Scripts/Subscriber.h"
#include "engine/Engine.h"

namespace Tavimor::GeneralInspection {

// A bar that fills from the left; the template Rooms/ListeningBar. It comes down when the
// phonendoscope is taken and goes when all is heard; in other rooms it stays where it is put.
class UIPhonendoZoneSlider : public Subscriber {
  SCENE(UIPhonendoZoneSlider, Subscriber, _slider, _topCenterPoint, SetValue, MoveDown, MoveUp)

 public:
  void SetValue(float value) { _slider->SetHiddenRight(1 - value); }  // 0 is empty, 1 full
  void MoveDown();
  void MoveUp();

 protected:
  void OnEnabled() override;

 private:
  Ref<SpriteRenderer> _slider;
  Ref<Transform> _topCenterPoint;  // it comes down to this height
  Vec3 _startPoint{0};
};

}  // namespace Tavimor::GeneralInspection
