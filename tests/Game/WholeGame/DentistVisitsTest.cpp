#include "Game/Scripts/Dravellis/Data/DentistTask.h"
#include "tests/Game/WholeGame/Steps.h"

namespace Tavimor::WholeGame {
namespace {

// Otherwise the two children who play all rooms would never meet some of the dentist's steps.
TEST(Seeds, OfTheCabinetsBringEveryVisit) {
  if (NumberFromEnvironment("HANDS_SEED", 0) != 0) GTEST_SKIP();
  for (const std::string scene : {"NewDentistCabinet", "DentistLevelCabinet"}) {
    std::set<std::string> met;
    for (const Visit& visit : Visit::All()) {
      if (visit.room.scene != scene || !visit.wide) continue;
      Dravellis::DentistTask::Select(nullptr);
      RoomPlay play(scene, visit.Prepare());
      met.insert(Dravellis::DentistTask::Selected()->name());
    }
    EXPECT_EQ(met.size(), 4u) << scene;
  }
}

}  // namespace
}  // namespace Tavimor::WholeGame
