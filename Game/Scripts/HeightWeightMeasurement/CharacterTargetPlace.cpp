#include "Game/Scripts/HeightWeightMeasurement/CharacterTargetPlace.h"

namespace Tavimor::HeightWeightMeasurement {

void CharacterTargetPlace::OnEnabled() {
  Hear(_character->OnEndTouched, {this, &CharacterTargetPlace::StartHelper});
  Hear(_character->OnDragged, {this, &CharacterTargetPlace::ActiveShadowCharacter});
  Hear(_character->OnDelivered, {this, &CharacterTargetPlace::Delivered});
}

void CharacterTargetPlace::OnStarted() {
  _slotRenderer->SetPicture(_slotCharacterSprite);
  StartHelper();
}

void CharacterTargetPlace::Delivered() {
  constexpr Vec3 kToFeet{0, -2.8f, 0};  // from the slot
  StopShowPrompt();
  MoveTo(transform(), _slotCharacter->transform().position() + kToFeet, 0.5f);
}

}  // namespace Tavimor::HeightWeightMeasurement
