#include "Game/Scripts/Ambulance/GeneralAmbulance/Map.h"

#include "audio/AudioController.h"

namespace Tavimor::AmbulanceGeneral {

void MiniGameButton::OnPointerDown(PointerEvent&) {
  if (std::exchange(_isDown, true)) return;
  AudioController::PlaySound("Click");
  _button->PopUp();
  After(Seconds(3), {this, [this] { _isDown = false; }});
}

void CameraMovement::OnFrame() {
  Vec3 place = transform().position();
  if (Fingers::Count() > 0) {
    const float finger = Get<Camera>()->ScreenToWorld(Fingers::Position()).x;
    if (Fingers::Phase() == FingerPhase::Began) _startPosition = finger;
    _tragetPosition =
        std::clamp(place.x - (finger - _startPosition), _leftBorderTransform->position().x,
                   _rightBorderTransform->position().x);
  }
  place.x = std::lerp(place.x, _tragetPosition, std::clamp(_speed * Time::Delta(), 0.0f, 1.0f));
  transform().SetPosition(place);
}

}  // namespace Tavimor::AmbulanceGeneral
