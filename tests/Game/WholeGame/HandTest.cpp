// Wherever the hand shows, a child who does just what it does, a little off, gets that step done.

#include "tests/Game/WholeGame/Steps.h"
#include "tests/support/HandPlay.h"

namespace Tavimor::WholeGame {
namespace {

using Hand = testing::TestWithParam<Visit>;
INSTANTIATE_TEST_SUITE_P(Rooms, Hand, testing::ValuesIn(Visit::All()),
                         testing::PrintToStringParamName());

TEST_P(Hand, LeadsToTheEnd) {
  const Room& room = GetParam().room;
  HandPlay play(room.scene, GetParam().Prepare());
  play.FollowTheHand([&] { return IsOver(play, room.scene); }, room.withoutHand);
}

}  // namespace
}  // namespace Tavimor::WholeGame
