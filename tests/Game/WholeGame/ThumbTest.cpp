// A child of three holds the tablet with a thumb on the glass, and plays with the other hand.

#include "tests/Game/HospitalHall/HallPlay.h"
#include "tests/Game/WholeGame/Steps.h"

namespace Tavimor::WholeGame {
namespace {

// The thumb is there before each other touch, as the child takes a better hold after it.
class HoldsTheTablet : public RoomPlay {
 public:
  HoldsTheTablet(const std::string& scene, Character who, Vec2 thumb)
      : RoomPlay(scene, who), _thumb(thumb) {}

 private:
  void AfterFrame() override {
    constexpr int kMoment = 5;  // frames
    RoomPlay::AfterFrame();
    _alone = Fingers::Count() == 0 ? _alone + 1 : 0;
    if (_alone < kMoment) return;
    Fingers::Lift(1);
    Fingers::Press(1, _thumb * Screen::Size());
  }

  const Vec2 _thumb;  // in shares of the screen
  int _alone = 0;     // frames without any finger
};

using AThumbOnTheGlass = testing::TestWithParam<std::string>;
INSTANTIATE_TEST_SUITE_P(In, AThumbOnTheGlass,
                         testing::Values("PharmacyDropsForHeart",  // taps
                                         "XrayMRI",  // a patient to carry, a button to hold
                                         "HospitalHallCutScene",  // the hall
                                         "PlayroomColoringBook",  // paints
                                         "FightingInfection",     // steers
                                         "NewDentistCabinet"),    // instruments
                         [](const auto& scene) { return scene.param; });

TEST_P(AThumbOnTheGlass, ChangesNothing) {
  const Room room = *Room::Of(GetParam());
  const Character who = Visit{room, room.seeds.front(), true}.Prepare();
  HoldsTheTablet play(room.scene, who, {0.01f, 0.4f});
  room.steps(play);
  play.WaitFor(
      "the end", [&] { return IsOver(play, room.scene); }, 60);
}

}  // namespace
}  // namespace Tavimor::WholeGame
