#pragma once

#include "tests/Game/WholeGame/Walk.h"

namespace Tavimor::WholeGame {

// A child that knows the hospital, and goes through it as it likes: with a patient to a room, to
// the games, the playroom, the ambulance or the main menu. What it begins it finishes, or leaves by
// the house or the back key, in the middle or as soon as the last step is done.
class Wanderer : public Walk {
 public:
  // From one floor of the hall until it stands on one again.
  struct Outing {
    bool LeadThrough(const std::string& room) const { return std::ranges::count(rooms, room) > 0; }
    std::string Told() const;

    std::string from;
    Character patient = Character::None;  // who was taken along
    Need need = Need::None;               // that it went out with
    std::vector<std::string> rooms;       // in their order; of the last one:
    Need needThere = Need::None;          // as it came in
    Need lastNeed = Need::None;           // as it went out
    bool isDone = false;                  // all that is to be done there
    bool isLeftEarly = false;
  };

  explicit Wanderer(float leavesEarly);  // how often, of 1; stands on the ground floor then
  void GoOut();
  const Outing& outing() const { return _outing; }

 protected:
  void AfterFrame() override;

 private:
  struct HadEnough {};

  std::vector<std::string> Standing(bool withButton) const;  // who can be taken
  void TakeAlong(const std::string& patient);

  // Ways out of the hall; false if there is none of that kind now.
  bool ByCloud();
  bool ByDoor();
  bool ByLift();
  bool ToAGame();
  bool ToTheMainMenu();

  void GoOn();  // wherever it is
  void ComeIn();
  void ChooseAGame();
  void ChooseOnTheMap();
  void ChooseAMishap();
  void BeInRoom();
  bool LeaveByTheHouse();  // false if the room leads on by itself
  bool Answers(const std::string& button) const;

  const float _leavesEarly;
  double _hasEnoughAt;
  Outing _outing;
};

}  // namespace Tavimor::WholeGame
