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
  Store::SetInt(Constants::DantistRunnedKey, 1);
  CureOnStage(Need::GeneralExamination);
  Rejoice();
}

void MRIExamination::Rejoiced() {
  MeasurementRoom::Rejoiced();
  StartRoutine(EndWithCure());
}

}  // namespace Tavimor::MRI
