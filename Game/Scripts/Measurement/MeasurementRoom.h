#pragma once

#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/Measurement/MeasurementButton.h"
#include "Game/Scripts/SceneSwitcher.h"
#include "engine/drawing/Effects.h"

namespace Tavimor::HeightWeightMeasurement {

// A room that puts its patient in place and moves something to it with a button. What comes then is
// up to the room.
class MeasurementRoom : public Component {
  SCENE(MeasurementRoom, Component, _characterSelector, _measurementButton, _measurementLine,
        _sceneSwitcher, _stars)

 protected:
  void OnEnabled() override;
  void OnStarted() override;

  virtual void CharacterDelivered();    // the patient is in its place
  virtual void CompletedMeasurement();  // what the button moves has arrived
  // The patient hops for joy, and then rests.
  void Rejoice();
  virtual void Rejoiced();

  CharacterAnimatorController& patient() const {
    return *_characterSelector->characterAnimatorController();
  }

  Ref<SceneSwitcher> _sceneSwitcher;

 private:
  void PlayStars(const Transform& at);

  Ref<CharacterSelector> _characterSelector;
  Ref<MeasurementButton> _measurementButton;
  Ref<Transform> _measurementLine;  // where the stars fly when the thing has arrived
  Ref<Particles> _stars;
};

}  // namespace Tavimor::HeightWeightMeasurement
