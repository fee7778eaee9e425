#pragma once

#include "engine/interface/Text.h"
#include "tests/support/RoomPlay.h"

// The rooms of the general examination by touches.
namespace Tavimor {

// One of them, with a patient who has come for it.
struct Examination : RoomPlay {
  explicit Examination(const std::string& scene, Character patient = Character::Cat,
                       Need need = Need::GeneralExamination)
      : RoomPlay(scene, patient, need) {}

  void PutPatientOn(const char* place) {
    Carry(patient, place);
    Wait(1);
  }
  void HoldButton(float seconds) {
    Wait(1);
    Hold("Button", seconds);
  }
};

// That a screen of the room shows.
inline int Number(const char* name) { return std::stoi(FindObject(name)->Get<Text>()->text()); }

inline void PlayThroughScale(RoomPlay& play, const std::string& patient) {
  play.Hear("measure-scales");
  play.Carry(patient, "Platform");
  play.Wait(2);
  play.Hear("measure-height");
  play.Hold("Button", 3);
}

inline void CloseCuff(RoomPlay& play) {
  play.WaitFor("HalfLeft/Glow");
  play.Hear("measure-cuff");
  play.Tap("HalfLeft");
  play.Wait(0.5f);
  play.Tap("HalfRight");
}

inline void SqueezePear(RoomPlay& play) {
  play.WaitFor("Pear/Glow");
  play.Hear("measure-pump");
  play.Tap("Pear");
}

inline void PlayThroughPressure(RoomPlay& play) {
  CloseCuff(play);
  SqueezePear(play);
  SqueezePear(play);
}

inline void PlayThroughScanner(RoomPlay& play, const std::string& patient) {
  play.Hear("scanner-bed");
  play.Carry(patient, "Bed");
  play.Wait(2);
  play.Hear("scanner-button");
  play.Hold("Button", 4);
}

// From the scale to the end of the scan.
inline void PlayThroughExamination(RoomPlay& play, const std::string& patient) {
  PlayThroughScale(play, patient);
  play.WaitForScene("MeasurePressure");
  PlayThroughPressure(play);
  play.WaitFor("Scanner");
  play.Wait(1);
  PlayThroughScanner(play, patient);
}

}  // namespace Tavimor
