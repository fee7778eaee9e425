#pragma once

#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/NeedController.h"
#include "tests/support/Play.h"

namespace Tavimor {

// So that a test's name tells its patient.
inline void PrintTo(Character patient, std::ostream* out) { *out << EnumName(patient); }

// Plays the rooms of the general examination as a child would.
struct Examination : Play {
  explicit Examination(std::string scene, Character patient = Character::Cat,
                       Need need = Need::GeneralExamination)
      : Play(Chosen(patient, need, scene)), patient(EnumName(patient)) {}

  // Where the patient can be seen, as the finger lies below what it drags.
  void PutPatientOn(const char* place) {
    Drag(patient, Target(place) + Vec2(0.5f, -0.5f));
    Wait(1);
  }
  void HoldButton(float seconds) {
    Wait(1);
    Hold("Button", seconds);
  }
  void CloseCuff() {
    WaitFor("the cuff", [this] { return Has("HalfLeft/Glow"); });
    Tap("HalfLeft");
    Wait(0.5f);
    Tap("HalfRight");
  }
  void SqueezePear() {
    WaitFor("the pear", [this] { return Has("Pear/Glow"); });
    Tap("Pear");
  }
  void Scan() {
    PutPatientOn("Bed");
    HoldButton(4);
  }
  void LeaveByFinalPanel() {
    WaitFor("the final panel", [this] { return Has("WellDone"); });
    Wait(1);
    Tap("Next");
  }

  static Vec2 PlaceOf(const std::string& name) { return FindObject(name)->transform().position(); }
  bool FingerOn(const std::string& thing) const {
    return Has("HintFinger/Hand") && Distance(PlaceOf("HintFinger"), PlaceOf(thing)) < 2;
  }

  const std::string patient;

 private:
  static std::string Chosen(Character patient, Need need, std::string scene) {
    Store::SetText(CharacterSelector::_charactername, EnumName(patient));
    NeedController::SetSpecialNeed(patient, need);
    return scene;
  }
};

}  // namespace Tavimor
