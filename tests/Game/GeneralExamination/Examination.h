#pragma once

#include "tests/support/RoomPlay.h"

namespace Tavimor {

// Plays the rooms of the general examination as a child would.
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
  void CloseCuff() {
    WaitFor("HalfLeft/Glow");
    Tap("HalfLeft");
    Wait(0.5f);
    Tap("HalfRight");
  }
  void SqueezePear() {
    WaitFor("Pear/Glow");
    Tap("Pear");
  }
  void Scan() {
    PutPatientOn("Bed");
    HoldButton(4);
  }
  // From the scale to the end of the scan.
  void PlayAllRooms(const std::string& who) {
    Carry(who, "Platform");
    Wait(1);
    HoldButton(3);
    WaitForScene("MeasurePressure");
    CloseCuff();
    SqueezePear();
    SqueezePear();
    WaitFor("Scanner");
    Wait(1);
    Carry(who, "Bed");
    Wait(1);
    HoldButton(4);
  }
};

}  // namespace Tavimor
