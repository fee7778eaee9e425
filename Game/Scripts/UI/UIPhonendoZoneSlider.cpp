#include "Game/Scripts/UI/UIPhonendoZoneSlider.h"

namespace Tavimor::GeneralInspection {

void UIPhonendoZoneSlider::MoveDown() {
  MoveTo(transform(), Vec3(transform().position().x, _topCenterPoint->position().y, 0), 0.2f);
}

void UIPhonendoZoneSlider::MoveUp() {
  transform().SetPosition(_startPoint);
  object().SetActive(false);
}

}  // namespace Tavimor::GeneralInspection
