#pragma once

#include <set>

#include "Game/Scripts/HospitalHall/Door/Door.h"
#include "tests/support/RoomPlay.h"

namespace Tavimor::WholeGame {

// A child in front of the program, from its start. It may look at anything, but changes the game by
// its finger alone. The first thing that goes wrong ends the test.
class Walk : public RoomPlay {
 public:
  Walk();

  static std::string Here() { return Scene::Active().name(); }
  static std::string Chosen();  // the patient of the room
  const std::set<std::string>& scenesLeft() const { return _scenesLeft; }

  // --- The main menu ---

  void PressPlay();
  void BeginWithTheTutorial();  // until the ground floor's gift is paid
  void GoToTheMainMenu();       // from the hall

  // --- The hall ---

  void RideTo(const std::string& floor);  // with whoever stands in the lift
  void ScrollTo(const std::string& thing);
  // Along the floor, which scrolls while the patient is held at the edge of the view.
  void CarryTo(const std::string& name, const std::string& place);
  std::string TakeFromTheRow();  // anybody, to the floor; the answer is the name
  void SendThrough(const std::string& name, const HospitalHall::Door& door);
  void OpenGameAt(const std::string& thing);       // the television, say
  void OpenAtTheGarage(const std::string& thing);  // on the ambulance's map

  // --- Rooms ---

  void Enter(const std::string& entrance);   // a tap that leads to another scene
  void PlayRoom();                           // to its end, and on to the next scene
  void FinishRoom(const std::string& room);  // the same, when all is done there
  void PlayRoomsUntilTheHall();

 protected:
  void AfterFrame() override;
  void WaitUntilUncovered(const std::string& thing);  // by those who stroll in the hall

 private:
  void ListenToTheEnd() const;
  void WaitToLeave(const std::string& scene);
  void AnswerTheQuestionForStars();
  void WaitUntilTheHallIsFree();

  Object _listener;
  std::set<std::string> _scenesLeft;
  int _questions = 0;     // for stars, so far
  std::string _playing;   // the room
  double _lastSound = 0;  // when an effect was heard that is no click
};

}  // namespace Tavimor::WholeGame
