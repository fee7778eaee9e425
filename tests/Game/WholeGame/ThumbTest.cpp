// A child of three holds the tablet with a thumb on the glass, and plays with the other hand.

#include "Game/Scripts/HospitalHall/Floor/Departure.h"
#include "core/Runtime/Services/PauseManager.h"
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
  play.WaitFor("the end", [&] { return IsOver(play, room.scene); }, 60);
}

TEST(AThumb, ThatRestsOnAButtonPressesNothing) {
  HospitalHall::HallPlay play(HospitalHall::kGroundFloor);
  for (const char* button : {"Okrun/Thought/Cloud/Bubble/PlayButton", "PauseButton"}) {
    Fingers::Press(1, play.ScreenPoint(button));
    play.Wait(1.2f);
    for (const bool open : {true, false}) {
      play.ShowRow();
      EXPECT_EQ(HospitalHall::CharacterBottomPanel::isShow(), open) << button;
    }
    Fingers::Lift(1);
    play.Wait(1.5f);
    EXPECT_FALSE(HospitalHall::Departure::underWay()) << button;
    EXPECT_FALSE(JXT::PauseManager::IsPaused()) << button;
  }
}

TEST(AThumb, ThatComesSecondTakesNothingOutOfTheHand) {
  for (const bool isLiftedFirst : {true, false}) {
    RoomPlay play("XrayMRI", Character::Frog, Need::XRay);
    play.WaitForHintAt(play.patient);
    play.Press(play.patient);
    play.MoveTo(Vec2(0, 0));
    Fingers::Press(1, {5, 300});
    play.Wait(1.5f);
    play.Bring(play.patient, "Bed");
    if (isLiftedFirst) Fingers::Lift(1);
    play.Lift();
    Fingers::Lift(1);
    play.Hear("scanner-button");
  }
}

TEST(AThumb, AtTheEdgeOfTheMapNeitherStopsNorMovesIt) {
  Store::SetInt("Coins", 26);
  HoldsTheTablet play("GeneralAmbulance", Character::Cat, {0.01f, 0.4f});
  const auto middle = [] { return Camera::Main()->transform().position().x; };
  play.WaitForHintAt("Hike");
  const float before = middle();
  play.Tap("Hike");
  play.Hear("map-opened");
  EXPECT_NEAR(middle(), before, 0.05f);
  play.Drag(Vec2(before, 4), Vec2(before + 5, 4));
  play.Wait(1);
  EXPECT_LT(middle(), before - 2);
}

}  // namespace
}  // namespace Tavimor::WholeGame
