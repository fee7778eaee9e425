#pragma once

#include "audio/AudioController.h"

namespace Tavimor {

// All patients speak with one child's voice, the small ones a little higher and the big ones lower.
class PatientVoice : public Component {
  SCENE(PatientVoice, Component, _pitch)

 public:
  // Of whoever that object or one below it shows.
  static PatientVoice& Of(const SceneObject& patient) {
    return *patient.GetInChildren<PatientVoice>(Inactive::Include);
  }
  static PatientVoice& OnStage();  // of the patient that the room treats
  // Whoever says a line now; none while nobody does.
  static Ref<SceneObject> Speaker() { return _line ? _speaker : nullptr; }

  PlayingSound Say(const std::string& line) const;
  PlayingSound GoOn(const std::string& line) const;  // without the moment of quiet between two
  PlayingSound Thank() const;
  // Without words, as an answer: "Oh1", "Oops" or "Wow". These are spoken in three sizes.
  PlayingSound Call(const std::string& call) const;

  float pitch() const { return _pitch; }

 private:
  PlayingSound Speak(AudioHandler line) const;

  static inline Ref<SceneObject> _speaker;
  static inline PlayingSound _line;  // that was said last
  float _pitch = 1;                  // 0.9 to 1.1
};

}  // namespace Tavimor
