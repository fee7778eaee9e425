#pragma once

#include <set>

#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/NeedController.h"
#include "tests/support/Play.h"

namespace Tavimor {

// So that a test's name tells its patient, and a failure the need.
inline void PrintTo(Character patient, std::ostream* out) { *out << EnumName(patient); }
inline void PrintTo(Need need, std::ostream* out) { *out << EnumName(need); }

inline Character AnyPatient(size_t number) { return static_cast<Character>(2 + number % 22); }

inline int NumberFromEnvironment(const char* name, int usual) {
  const char* value = std::getenv(name);
  return value ? std::atoi(value) : usual;
}

inline int FramesIn(float seconds) { return static_cast<int>(seconds / Player::kFrame); }
constexpr float kLongestCarry = 1.5f;  // seconds; a hand that presses longer stays or rubs

// Plays a room with a patient whom the hall has sent there. Other stored values are set before it.
//
//   RoomPlay play("XrayMRI", Character::Frog, Need::XRay);
//   play.WaitForHintAt(play.patient);
//   play.Carry(play.patient, "Bed");
//   play.LeaveByFinalPanel("HospitalHallFirstFloor");
class RoomPlay : public Play {
 public:
  explicit RoomPlay(const std::string& scene, Character who = Character::Cat,
                    Need need = Need::None)
      : Play(Chosen(who, need, scene)), patient(EnumName(who)) {
    OnTrouble = [this](const std::string& what) { TellTrouble(what); };
  }

  // Waits for the panel and touches its button; then waits for the next scene, if one is named.
  void LeaveByFinalPanel(const std::string& nextScene = "") {
    if (!WaitFor("WellDone/Prize/Next")) return;
    Wait(1);
    Tap("WellDone/Prize/Next");
    if (!nextScene.empty()) WaitForScene(nextScene);
  }

  // Where the hands that can be seen were put, in the world: the hint's, and those of gestures.
  std::vector<Vec2> Hints() const {
    std::vector<Vec2> places;
    for (const auto& hand : All("Hand")) {
      if (hand->Child("Glove")) places.push_back(hand->parent()->transform().position());
    }
    return places;
  }
  bool HintShown() const { return !Hints().empty(); }
  // On the thing, or within half a unit of it.
  bool HintPointsAt(const Target& thing) const {
    if (!HintShown() || (!thing.name.empty() && !Has(thing.name))) return false;
    const Box area = ScreenArea(thing);
    const Vec2 near = ScreenPoint(Vec2(0.5f)) - ScreenPoint(Vec2(0));
    return std::ranges::any_of(Hints(), [&](Vec2 hint) {
      return Box{area.min - near, area.max + near}.Contains(ScreenPoint(hint));
    });
  }
  bool WaitForHintAt(const Target& thing, float atMost = 30) {
    return WaitFor(
        "the hand to point at " + (thing.object ? thing.object->Path() : thing.name),
        [&] { return HintPointsAt(thing); }, atMost);
  }
  void TapWhenShown(const Target& thing) {
    WaitForHintAt(thing);
    Tap(thing);
  }
  // Waits until the room has said this line, if it hasn't yet: it asks for what the child does
  // next.
  void Hear(const std::string& line) {
    WaitFor("the line " + line, [&] { return _heard.contains(line); });
  }

  // Whether the line comes while the child does something so many times, with a pause after each.
  bool Hears(const std::string& line, int times, float pause, const std::function<void()>& tries);

  const std::string patient;  // its name in the scene

 protected:
  // A room shows its patient's face as it opens, and whenever the patient rejoices: it is trouble
  // if anything lies over it then.
  void AfterFrame() override;

  using Gesture = std::vector<Vec2>;    // the fingertip in each frame of one press, in pixels
  Ref<SceneObject> Hand() const;        // that is seen
  Gesture Watch();                      // empty if the hand goes away before it has shown one
  virtual void Picture(const char*) {}  // at both ends of a gesture

 private:
  void TellTrouble(const std::string& what);  // and, once, what would lead on
  std::string WhatTheHandShows();

  static const std::string& Chosen(Character who, Need need, const std::string& scene) {
    if (who != Character::None) Store::SetText(CharacterSelector::_charactername, EnumName(who));
    if (need != Need::None) NeedController::SetSpecialNeed(who, need);
    return scene;
  }

  std::set<std::string> _heard;  // the lines of the present scene
  std::set<std::string> _two;    // at once, which is told once
  std::string _scene;            // the present one,
  int64_t _opened = 0;           // since this frame
  bool _hidden = false;          // a face, which is told once
  bool _hasToldNext = false;     // what would lead on, likewise
};

}  // namespace Tavimor
