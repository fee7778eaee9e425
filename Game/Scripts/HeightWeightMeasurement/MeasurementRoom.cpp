#include "Game/Scripts/HeightWeightMeasurement/MeasurementRoom.h"

#include "Game/Scripts/DraggDropSystem/DragIndex.h"
#include "audio/AudioController.h"

namespace Tavimor::HeightWeightMeasurement {

void MeasurementRoom::OnEnabled() {
  _measurementButton->OnMeasured += {this, &MeasurementRoom::CompletedMeasurement};
}

void MeasurementRoom::OnStarted() {
  const auto character = _characterSelector->selectedCharacter()->Get<DragDropSystem::DragIndex>();
  character->OnDelivered += {this, &MeasurementRoom::CharacterDelivered};
}

void MeasurementRoom::OnDisabled() {
  if (!_measurementButton) return;
  _measurementButton->OnMeasured -= {this, &MeasurementRoom::CompletedMeasurement};
}

void MeasurementRoom::CharacterDelivered() {
  PlayStars(patient().transform());
  _measurementButton->Show();
}

void MeasurementRoom::CompletedMeasurement() { PlayStars(*_measurementLine); }

void MeasurementRoom::PlayStars(const Transform& at) {
  _stars->transform().SetPosition(at.position());
  _stars->Play();
}

void MeasurementRoom::Rejoice() {
  AudioController::PlaySound("PatientJoi");
  patient().SetAnimation(AnimatorParameters::Joi, 2).OnComplete({this, &MeasurementRoom::Rejoiced});
}

void MeasurementRoom::Rejoiced() { patient().SetAnimation(AnimatorParameters::Idle); }

}  // namespace Tavimor::HeightWeightMeasurement
