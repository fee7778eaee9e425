#include "Game/Scripts/Bank.h"
#include "Game/Scripts/Coins.h"
#include "Game/Scripts/SceneLoader.h"
#include "audio/AudioController.h"
#include "tests/Game/Garage/Garage.h"

namespace Tavimor::Garage {
namespace {

TEST(Tyres, ThreePumpsAndAFourthTapSendTheAmbulanceOff) {
  RoomPlay play("InflateAmbulanceTires");
  ChangeTheWheel(play);
  EXPECT_LT(Distance(play.PlaceOf("Bolt3"), play.PlaceOf("Hole3")), 0.01f);
  for (int pump = 0; pump < 3; ++pump) {
    play.Tap("Pump");
    play.Tap("Pump");  // too soon
    play.Wait(1);
  }
  EXPECT_TRUE(play.Has("NewWheel"));
  play.Tap("Pump");
  EXPECT_FALSE(play.Has("NewWheel"));
  play.LeaveByFinalPanel("GeneralAmbulance");
  EXPECT_EQ(Bank::GetCoins(), Coins::kForAGame);
}

TEST(Tyres, TheWheelStaysUntilItsLastBoltLiesOnTheTray) {
  RoomPlay play("InflateAmbulanceTires");
  play.Tap("FlatWheel");
  play.Wait(0.8f);
  play.Tap(play.PlaceOf("FlatWheel"));  // the view still comes close
  EXPECT_FALSE(AudioController::IsSoundPlaying("NotNow"));
  play.WaitForHintAt("Bolt1");
  const Vec3 size = play.Thing("FlatWheel").transform().localScale();
  for (const char* bolt : {"Bolt1", "Bolt2", "Bolt4", "Bolt5"}) play.Tap(bolt);
  play.Wait(2);
  play.Tap("Bolt1");  // on the tray it counts no more
  play.TapWhenShown("Bolt3");
  play.Wait(0.8f);
  EXPECT_EQ(play.Thing("FlatWheel").transform().localScale(), size);
  play.Wait(1);
  EXPECT_EQ(play.Thing("FlatWheel").transform().localScale().x, 0);
}

TEST(Tyres, TheHandLeadsThroughEveryStep) {
  RoomPlay play("InflateAmbulanceTires");
  InflateTheTyre(play);
  play.LeaveByFinalPanel();
}

TEST(Medicines, TheStepsAreNotHeardOnTheMap) {
  RoomPlay play("FillAmbulanceMedications");
  play.Wait(1);
  EXPECT_TRUE(AudioController::IsSoundPlaying("Steps"));
  JXT::SceneLoader::SwitchToScene(JXT::Scenes::GeneralAmbulance);
  play.WaitForScene("GeneralAmbulance");
  play.Wait(1);
  EXPECT_FALSE(AudioController::IsSoundPlaying("Steps"));
}

TEST(Medicines, EachComesInItsTurnAndKeepsItsSize) {
  RoomPlay play("FillAmbulanceMedications");
  play.Wait(7.3f);
  play.Carry("Kit", "PillsPlace");
  play.Wait(0.5f);
  EXPECT_LT(Distance(play.PlaceOf("Kit"), play.PlaceOf("Offered")), 0.01f);
  EXPECT_EQ(play.Thing("Kit").transform().localScale().x, 1);

  FillTheShelves(play);
  play.LeaveByFinalPanel("GeneralAmbulance");
  EXPECT_EQ(Bank::GetCoins(), Coins::kForAGame);
}

}  // namespace
}  // namespace Tavimor::Garage
