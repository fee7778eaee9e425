#include "Game/Scripts/UI/UISliderThermometer.h"

#include "audio/AudioController.h"
#include "engine/interface/Controls.h"

namespace Tavimor::GeneralInspection {

namespace {
constexpr float ConvertToFractional(float degrees) { return (degrees - 34) / 7; }
}  // namespace

void UISliderThermometer::ShowTemperatutre(float valueTemperature) {
  // Within its canvas, as the camera may be on its way meanwhile.
  const Vec3 shown = transform().parent()->ToLocal(_topCenterPoint->position());
  LocalMoveTo(transform(), shown, 0.5f).OnDone({this, &UISliderThermometer::Arrive});
  _column.Kill();
  _column = Change(
      *this, [this] { return Get<Slider>()->value(); }, [this](float share) { ShowShare(share); },
      ConvertToFractional(valueTemperature), 2);
}

void UISliderThermometer::Arrive() {
  transform().SetPosition(_topCenterPoint->position());
  AudioController::PlaySound("CheckTemperature");
}

void UISliderThermometer::ShowShare(float share) {
  Get<Slider>()->Set(share);
  if (_onPatient) _onPatient->SetLocalScale({share, 1, 1});
  const Colour colour = share <= ConvertToFractional(37.1f)   ? _green
                        : share <= ConvertToFractional(38.5f) ? _yellow
                                                              : _red;
  if (std::exchange(_colour, colour) == colour) return;
  _fade.Kill();
  _fade = ColourTo(*_imageFill, colour, 0.3f);
}

}  // namespace Tavimor::GeneralInspection
