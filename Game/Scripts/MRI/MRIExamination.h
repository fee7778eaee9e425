#pragma once

#include "Game/Scripts/Measurement/MeasurementRoom.h"

namespace Tavimor::MRI {

// The moving parts of a scanner.
class MRIScaner : public Component {
  SCENE(MRIScaner, Component, _showNode, _hideNode, Show, Hide)

 public:
  void Show() { _showNode->Do(); }
  void Hide() { _hideNode->Do(); }

 private:
  Ref<Doable::DoableNode> _showNode, _hideNode;
};

// The end of the general examination: the patient lies down on the bed and rides through the
// scanner.
class MRIExamination : public HeightWeightMeasurement::MeasurementRoom {
  SCENE(MRIExamination, MeasurementRoom, _mriScaner)

 protected:
  void CharacterDelivered() override;
  void CompletedMeasurement() override;
  void Rejoiced() override;

 private:
  Maybe<MRIScaner> _mriScaner;
};

}  // namespace Tavimor::MRI
