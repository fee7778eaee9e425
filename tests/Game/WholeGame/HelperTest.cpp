// The helper cat looks in on a slow child, and is seen once at a time, also if the child acts just
// then.

#include "Game/Scripts/Extensions/Extensions.h"
#include "tests/Game/WholeGame/Steps.h"

namespace Tavimor::WholeGame {
namespace {

// Turns a room's ordinary steps into a slow child's play: it dawdles before presses and searches
// the scene after every frame, so neither the steps nor the test have to look out for the cat.
class SlowChild : public RoomPlay {
 public:
  using RoomPlay::RoomPlay;
  bool hasSeenHer() const { return _hasSeenHer; }

 private:
  void BeforePress(SceneObject& thing) override {
    if (!thing.parent() || thing.parent()->name() != "Cardiogram")
      Wait(5.8f);  // its hearts go away
  }
  void AfterFrame() override {
    RoomPlay::AfterFrame();
    const auto helpers = HelpersInView();
    _hasSeenHer |= helpers > 0;
    // The exchange keeps the state of the frame before, so a failure is added only when the count
    // rises above one: two cats seen for 100 frames on end give one failure, not 100.
    const bool wereTwo = std::exchange(_areTwo, helpers > 1);
    if (_areTwo && !wereTwo) ADD_FAILURE() << "two of her, at " << Time::Now();
  }

  static int64_t HelpersInView() {
    return std::ranges::count_if(FindAllInScenes<SpriteRenderer>(), [](const auto& part) {
      // Her head picture stands for the whole cat, so counting heads counts cats. A head squeezed
      // to no width is not counted.
      return part->live() && part->picture() && part->picture()->path() == "Patients/Pimsy/Head" &&
             part->transform().worldScale().x != 0 && Extensions::IsVisible(part->transform());
    });
  }

  bool _hasSeenHer = false, _areTwo = false;
};

using Helper = testing::TestWithParam<std::string>;
INSTANTIATE_TEST_SUITE_P(, Helper,
                         testing::Values("GeneralInspectionPhonendoscope",
                                         "GeneralInspectionTermometer", "HeartProblem", "Infection",
                                         "Masseur", "PharmacyPills"),
                         [](const auto& room) { return room.param; });

TEST_P(Helper, IsSeenOnce) {
  SlowChild play(GetParam());
  StepsOf(GetParam())(play);
  // These frames are searched as well, so a second cat that comes after the last step still fails
  // the test.
  play.Wait(8);
  EXPECT_TRUE(play.hasSeenHer());
}

}  // namespace
}  // namespace Tavimor::WholeGame
