#include "core/Runtime/Services/PauseManager.h"
#include "tests/support/Play.h"

namespace Tavimor {
namespace {

TEST(Scenes, LoadWithoutAFaultInTheirData) {
  for (const std::string& name : Scene::Names()) {
    SCOPED_TRACE(name);
    ASSERT_TRUE(World::Get().OpenScene(name));
    World::Get().Frame(Play::kFrame);
  }
  EXPECT_THAT(SceneReport::All(), testing::IsEmpty());
}

TEST(Room, APauseLeadsOnOrHome) {
  Play play("HeightWeightMeasurement");
  for (const char* touch : {"GoOn", "Leave"}) {
    play.Tap("PauseButton");
    play.Wait(1);
    EXPECT_TRUE(JXT::PauseManager::IsPaused());
    play.Tap(touch);
    play.Wait(0.5f);
    EXPECT_FALSE(JXT::PauseManager::IsPaused());
  }
  play.WaitForScene("HospitalHallZeroFloor");
}

}  // namespace
}  // namespace Tavimor
