#include "Game/Scripts/Bank.h"
#include "Game/Scripts/Coins.h"
#include "Game/Scripts/TreatingLungInfection/LungMicrobeSpawner.h"
#include "core/Runtime/Services/PauseManager.h"
#include "tests/Game/Microbes/MicrobeSteps.h"

namespace Tavimor::Microbes {
namespace {

using TreatingLungInfection::LungMicrobeSpawner;

void ExpectGift(RoomPlay& play, const char* floor) {
  EXPECT_FALSE(play.Has("CoinGift"));
  play.WaitFor("CoinGift", 2.1f);
  play.LeaveByFinalPanel(floor);
  EXPECT_EQ(Bank::GetCoins(), Coins::kForAGame);
}

TEST(FightingInfection, TwentyMicrobesEarnTheGift) {
  RoomPlay play("FightingInfection");
  play.Tap(Vec2(0));
  play.WaitFor("Hand", 15);
  PlayThroughFightingInfection(play);
  EXPECT_NEAR(BarShare(play), 20 * 0.051f, 0.001f);
  EXPECT_EQ(Store::GetInt("microbiologistCompleted", 0), 1);
  play.Wait(1.7f);
  for (const auto& item : play.All("LaneItem")) EXPECT_GE(item->transform().position().y, 10);
  ExpectGift(play, "HospitalHallFirstFloor");
}

TEST(FightingInfection, TheFighterDancesAndLeaves) {
  RoomPlay play("FightingInfection");
  PlayThroughFightingInfection(play);
  const auto hasLeft = [&] { return play.PlaceOf("Fighter").x > Camera::Main()->view().max.x; };
  play.WaitFor("its way out", hasLeft, 10);
}

TEST(FightingInfection, AFriendThatIsEatenTakesAShareButNeverTheLast) {
  RoomPlay play("FightingInfection");
  play.Press(Vec2(0, 0));
  for (int frame = 0; frame < 3000 && BarShare(play) < 0.14f; ++frame) Steer(play, true);
  ASSERT_NEAR(BarShare(play), 3 * 0.051f, 0.001f);
  for (int frame = 0; frame < 3000; ++frame) Steer(play, false);
  EXPECT_NEAR(BarShare(play), 0.051f, 0.001f);
}

TEST(FightingInfection, WhoOnlyWatchesIsNotCorrected) {
  RoomPlay play("FightingInfection");
  play.Hear("germs-catch");
  bool knocked = false;
  for (int i = 0; i < 600; ++i) {
    play.Wait(0.1f);
    knocked |= AudioController::IsSoundPlaying("NotNow", JXT::StreamGroup::FX);
    ASSERT_FALSE(AudioController::IsSoundPlaying("qm_hosp-14"));
  }
  EXPECT_TRUE(knocked) << "no friend has met the fighter";

  play.WaitFor("a friend to meet who steers", [&] {
    play.Tap(Vec2(0, static_cast<float>(Random::Range(-1, 3))));
    return AudioController::IsSoundPlaying("qm_hosp-14");
  });
}

TEST(FightingInfection, AFingerSteersAnywhereAndTheMouseWithinTheLanes) {
  RoomPlay play("FightingInfection");
  for (const bool isMouse : {false, true}) {
    Fingers::Press(0, play.ScreenPoint(Vec2(0, -4)), isMouse);
    play.Wait(1);
    EXPECT_NEAR(play.PlaceOf("Fighter").y, isMouse ? -1.8f : -4, 0.05f);
    Fingers::Lift(0);
    play.Wait(0.1f);
  }
}

TEST(FightingInfection, TheFighterFollowsTheFingerThatCameLast) {
  RoomPlay play("FightingInfection");
  Fingers::Press(1, play.ScreenPoint(Vec2(-8, -3)));
  play.Wait(0.3f);
  play.Press(Vec2(0, 2));
  play.Wait(1);
  EXPECT_NEAR(play.PlaceOf("Fighter").y, 2, 0.05f);
  Fingers::Lift(1);
  play.MoveTo(Vec2(0, -1));
  play.Wait(1);
  EXPECT_NEAR(play.PlaceOf("Fighter").y, -1, 0.05f);
}

TEST(FightingInfection, NothingComesDuringAPause) {
  RoomPlay play("FightingInfection");
  play.Wait(3.2f);
  JXT::PauseManager::SetPause(true);
  play.Wait(10);
  EXPECT_EQ(play.All("LaneItem").size(), 2u);
}

TEST(TreatingLungInfections, NineMicrobesEarnTheGift) {
  RoomPlay play("TreatingLungInfections");
  PlayThroughTreatingLungInfections(play);
  EXPECT_NEAR(BarShare(play), 1, 0.001f);
  ExpectGift(play, "HospitalHallThirdFloor");
}

TEST(TreatingLungInfections, FiveStayOnTheLungsUntilOneIsDrivenAway) {
  RoomPlay play("TreatingLungInfections");
  play.Wait(2.4f);
  EXPECT_FALSE(play.Has("Microbe"));
  play.Wait(120);
  ASSERT_EQ(play.All("Microbe").size(), 5u);
  for (const auto& microbe : play.All("Microbe")) {
    EXPECT_LT(std::abs(microbe->transform().position().x), 3.5f);
    EXPECT_LT(std::abs(microbe->transform().position().y + 0.5f), 2.3f);
  }
  const auto first = play.All("Microbe").front();
  const Vec3 before = first->transform().position();
  play.Wait(1);
  EXPECT_GT(Distance(first->transform().position(), before), 0.05f) << "they never rest";
  TapAMicrobe(play, 3);
  EXPECT_NEAR(BarShare(play), 1 / 9.0f, 0.001f) << "the third tap doesn't count";
  play.Wait(2);
  EXPECT_EQ(play.All("Microbe").size(), 4u);
  play.Wait(0.4f);
  EXPECT_EQ(play.All("Microbe").size(), 5u);
}

TEST(TreatingLungInfections, OneThatIsStillVanishingDoesNotComeAgain) {
  RoomPlay play("TreatingLungInfections");
  auto& spawner = play.The<LungMicrobeSpawner>("Microbes");
  spawner.ForceSpawn(4);  // all that wait
  play.Wait(0.5f);
  TapAMicrobe(play, 2);
  spawner.ForceSpawn(1);
  play.Wait(0.7f);
  EXPECT_EQ(spawner.activeCount(), 4);
  EXPECT_EQ(play.All("Microbe").size(), 4u);
}

TEST(LungBar, StaysEmptyWhenTheMicrobesHaveNoTotal) {
  RoomPlay play("TreatingLungInfections");
  play.The<LungMicrobeSpawner>("Microbes").SetTotalMicrobesToSpawn(0);
  const auto& fill = play.The<SpriteRenderer>("Bar/Fill");
  const float empty = fill.hiddenRight();
  TreatingLungInfection::LungMicrobe::Damaged(0.5f);
  play.Wait(1);
  EXPECT_EQ(fill.hiddenRight(), empty);
}

}  // namespace
}  // namespace Tavimor::Microbes
