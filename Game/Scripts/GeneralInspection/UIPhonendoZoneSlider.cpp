#include "Game/Scripts/GeneralInspection/UIPhonendoZoneSlider.h"

#include "Game/Scripts/GeneralInspection/PhonedoZone.h"
#include "Game/Scripts/GeneralInspection/Phonendoscope.h"

namespace Tavimor::GeneralInspection {

void UIPhonendoZoneSlider::OnEnabled() {
  _startPoint = transform().position();
  Hear(PhonendoscopeOnTheWall::OnPhonendoscopeOnTheWallClick,
       {this, &UIPhonendoZoneSlider::MoveDown});
  Hear(PhonedoZoneController::OnCompletePhonedoProcess, {this, &UIPhonendoZoneSlider::MoveUp});
}

void UIPhonendoZoneSlider::MoveDown() {
  MoveTo(transform(), Vec3(transform().position().x, _topCenterPoint->position().y, 0), 0.2f);
}

void UIPhonendoZoneSlider::MoveUp() {
  transform().SetPosition(_startPoint);
  object().SetActive(false);
}

}  // namespace Tavimor::GeneralInspection
