#pragma once

#include "audio/AudioController.h"

namespace Tavimor {

// All patients speak with one child's voice, the small ones a little higher and the big ones lower.
// Whatever a figure does meanwhile, its lips go by what is heard of it.
class PatientVoice : public Component {
  SCENE(PatientVoice, Component, _pitch, _guides, _mouth)

 public:
  // Of whoever that object or one below it shows.
  static PatientVoice& Of(const SceneObject& patient) {
    return *patient.GetInChildren<PatientVoice>(Inactive::Include);
  }
  static PatientVoice& OnStage();  // of the patient that the room treats
  // Whoever says a line now: a patient, or Pimsy if she is in view.
  static Ref<SceneObject> Speaker();

  PlayingSound Say(const std::string& line) const;
  PlayingSound GoOn(const std::string& line) const;  // without the moment of quiet between two
  PlayingSound Thank() const;
  // Without words, as an answer: "Oh1", "Oops" or "Wow". These are spoken in three sizes.
  PlayingSound Call(const std::string& call) const;

  float pitch() const { return _pitch; }

 private:
  enum class Lips { Shut, Round, Open, Free };  // free: as the animation has them

  void OnEnabled() override;
  void OnDisabled() override;
  void OnFrame() override;
  PlayingSound Speak(AudioHandler line) const;
  Lips LipsNow() const;
  static Lips LipsTo(const PlayingSound& heard);

  static inline Ref<SceneObject> _speaker;
  static inline PlayingSound _line;  // that a patient said last
  mutable PlayingSound _heard;       // of this one now
  float _pitch = 1;                  // 0.9 to 1.1
  bool _guides = false;              // it says all lines that no patient says
  Ref<SceneObject> _mouth;
};

}  // namespace Tavimor
