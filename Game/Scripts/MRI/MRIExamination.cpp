#include "Game/Scripts/MRI/MRIExamination.h"

#include "Game/Scripts/Extensions/Constants.h"
#include "Game/Scripts/Routing.h"

namespace Tavimor::MRI {

void MRIExamination::CharacterDelivered() {
  patient().SetAnimation(AnimatorParameters::OnBack);
  if (_mriScaner) _mriScaner->Show();
  MeasurementRoom::CharacterDelivered();
}

void MRIExamination::CompletedMeasurement() {
  MeasurementRoom::CompletedMeasurement();
  if (_mriScaner) _mriScaner->Hide();
  Rejoice();
}

void MRIExamination::Rejoiced() {
  Store::SetInt(Constants::DantistRunnedKey, 1);
  MeasurementRoom::Rejoiced();
  StartRoutine(EndWithCure(Need::GeneralExamination));
}

}  // namespace Tavimor::MRI
