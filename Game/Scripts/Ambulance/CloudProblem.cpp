#include "Game/Scripts/Ambulance/CloudProblem.h"

#include "audio/AudioController.h"

namespace Tavimor::Ambulance {

void CloudProblem::Init(Character patient) {
  const auto cloud = std::ranges::find(_problemsData, patient, &ProblemCloud::_character);
  if (_TargetProblem == TypeProblem::None || cloud == _problemsData.end()) return;
  for (const auto& [problem, sprite] : cloud->_problems) {
    if (problem == _TargetProblem || problem == TypeProblem::None) {
      _characterInCloud->SetPicture(sprite);
    }
  }
}

void CloudProblem::Show() {
  AudioController::PlaySound("ThoughtPop");
  ScaleTo(transform(), 1, 1);
}

}  // namespace Tavimor::Ambulance
