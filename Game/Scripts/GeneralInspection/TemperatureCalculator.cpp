#include "Game/Scripts/GeneralInspection/TemperatureCalculator.h"

#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/Extensions/Extensions.h"
#include "Game/Scripts/GeneralInspection/FindObjectMinigame/FindObjects.h"
#include "Game/Scripts/GeneralInspection/SinkMinigame/SinkminigameController.h"
#include "Game/Scripts/PatientFace.h"

namespace Tavimor::GeneralInspection {

namespace {
const std::vector<float> temperatureNormal{36, 36.6f, 36.9f, 37};
const std::vector<float> temperatureHigh{37.5f, 37.8f, 38, 38.5f};
const std::vector<float> temperatureVeryHigh{39, 39.5f, 40, 40.5f, 41};

// These always have a fever.
bool IsNewCharacter(Character patient) {
  return patient >= Character::Cat && patient <= Character::Lumetta_7;
}
}  // namespace

void TemperatureCalculator::OnEnabled() {
  _lastTemperature = _lastTemperature == Mode::ByPatient ? Mode::VeryHigh : Mode::ByPatient;
  ChoseTempeature(_lastTemperature);
}

void TemperatureCalculator::ChoseTempeature(Mode mode) {
  isHigh = mode != Mode::ByPatient || IsNewCharacter(CharacterSelector::GetCharacterStatic());
  valueTemperature = Extensions::RandomOne(mode == Mode::VeryHigh ? temperatureVeryHigh
                                           : isHigh               ? temperatureHigh
                                                                  : temperatureNormal);
  if (isHigh) pointToDecrease = (valueTemperature - 37) / 3;
}

void TemperatureCalculator::DecreaseTemperature() {
  valueTemperature -= pointToDecrease;
  PatientFace::TakeHeartOnStage();
  sliderThermometer->ShowTemperatutre(valueTemperature);
}

void UISliderTermometerController::OnEnabled() {
  const Action<> hide{this, &UISliderTermometerController::DisableSliderTermometer};
  const Action<> show{this, &UISliderTermometerController::EnableSliderTermometer};
  Hear(FindObjectsMinigameController::OnEnableFindObjectsMinigame, hide);
  Hear(SinkminigameController::OnEnableSinkMinigame, hide);
  Hear(FindObjectsMinigameController::OnCompleteFindObjectsMinigame, show);
  Hear(SinkminigameController::OnCompleteSinkMinigame, show);
}

}  // namespace Tavimor::GeneralInspection
