#pragma once

#include "tests/support/RoomPlay.h"

namespace Tavimor::WholeGame {

using Steps = std::function<void(RoomPlay&)>;

// A row of the table in Steps.cpp, which has every scene with something to be done.
struct Room {
  static std::optional<Room> Of(const std::string& scene);

  std::string scene;
  Steps steps;  // what a child does, until the room leads on by itself or by its final panel
  // Those of them that no hand shows, in their order: a game of skill, or free play.
  std::vector<Steps> withoutHand{};
  std::vector<unsigned> seeds{1};  // more of them where chance chooses the steps
};

Steps StepsOf(const std::string& scene);
bool IsOver(const Player& play, const std::string& scene);

// One way to meet a room, for the tests that all rooms must pass. HANDS_SEED in the environment
// brings other patients and another chance.
struct Visit {
  static std::vector<Visit> All();
  Character Prepare() const;  // the screen and the chance; the answer is its patient

  Room room;
  unsigned seed;
  bool wide;  // 16:9, or 4:3
};
void PrintTo(const Visit& visit, std::ostream* out);

}  // namespace Tavimor::WholeGame
