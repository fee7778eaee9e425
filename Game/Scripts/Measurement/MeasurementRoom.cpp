#include "Game/Scripts/Measurement/MeasurementRoom.h"

#include "Game/Scripts/DraggDropSystem/DragIndex.h"
#include "Game/Scripts/Effects/PlayAt.h"
#include "Game/Scripts/ShowJoy.h"

namespace Tavimor::HeightWeightMeasurement {

void MeasurementRoom::OnEnabled() {
  Hear(_measurementButton->OnMeasured, {this, &MeasurementRoom::CompletedMeasurement});
}

void MeasurementRoom::OnStarted() {
  const auto character = _characterSelector->selectedCharacter()->Get<DragDropSystem::DragIndex>();
  character->OnDelivered += {this, &MeasurementRoom::CharacterDelivered};
}

void MeasurementRoom::CharacterDelivered() {
  PlayStars(patient().transform());
  _measurementButton->Show();
}

void MeasurementRoom::CompletedMeasurement() { PlayStars(*_measurementLine); }

void MeasurementRoom::PlayStars(const Transform& at) { PlayAt(*_stars, at.position()); }

void MeasurementRoom::Rejoice() {
  ShowJoy(patient(), AnimatorParameters::Joi, {this, &MeasurementRoom::Rejoiced});
}

void MeasurementRoom::Rejoiced() { patient().SetAnimation(AnimatorParameters::Idle); }

}  // namespace Tavimor::HeightWeightMeasurement
