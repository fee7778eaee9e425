#include "Game/Scripts/PatientVoice.h"

#include "Game/Scripts/CharacterSelector.h"

namespace Tavimor {

PatientVoice& PatientVoice::OnStage() {
  return Of(CharacterSelector::s_instance->selectedCharacter()->object());
}

PlayingSound PatientVoice::Say(const std::string& line) const {
  return Speak(AudioController::Play(line));
}

PlayingSound PatientVoice::GoOn(const std::string& line) const {
  return Speak(AudioController::Play(line).Intervals({0}));
}

PlayingSound PatientVoice::Thank() const {
  static const std::vector<std::string> kThanks{"qm_hosp-119", "qm_hosp-120", "qm_hosp-121"};
  return Speak(AudioController::PlayRandom(kThanks));
}

PlayingSound PatientVoice::Speak(AudioHandler line) const {
  _speaker = object();
  return _line = line.LikeVoice().Pitch(_pitch).Start();
}

PlayingSound PatientVoice::Call(const std::string& call) const {
  const char* size = _pitch > 1.04f ? " - small" : _pitch < 0.96f ? " - big" : " - middle";
  return AudioController::PlaySound(call + size);
}

}  // namespace Tavimor
