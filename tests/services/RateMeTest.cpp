#include <gmock/gmock.h>

#include "core/Runtime/Localisation/Languages.h"
#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "engine/device/ScriptedClients.h"
#include "services/RateMeModule.h"
#include "tests/Game/Pharmacy/PharmacySteps.h"
#include "tests/support/Interruptions.h"
#include "tests/support/Play.h"

namespace RateMePlugin {
namespace {

using JXT::SceneLoaderBase;
using Counters = std::array<int, 3>;  // good, bad, closed

Counters Counted() {
  return {Store::GetInt("RateMeModule:positive"), Store::GetInt("RateMeModule:negative"),
          Store::GetInt("RateMeModule:closed")};
}

struct Rating : testing::Test {
  Rating() { AllowInterruptions(); }

  // Whether the question comes on the way from a room.
  bool LeaveThePharmacy() {
    World::Get().OpenScene("PharmacyMixture");
    SceneLoaderBase::SwitchToScene("Other");
    play.Wait(2);
    return Scene::Active().name() == "RateMeScene";
  }

  Play play{"Empty"};
};

struct Answered {
  std::string taps;
  Counters counted;
};
void PrintTo(const Answered& answer, std::ostream* out) { *out << answer.taps; }

struct RatingAnswers : Rating, testing::WithParamInterface<Answered> {};
INSTANTIATE_TEST_SUITE_P(Taps, RatingAnswers,
                         testing::Values(Answered{"Star5", {1, 0, 0}},
                                         Answered{"Star4 Rate Rate", {1, 0, 0}},
                                         Answered{"Star4 Close Close", {1, 0, 0}},
                                         Answered{"Star3 Rate Rate Star5", {0, 1, 0}},
                                         Answered{"Star5 Star1 Close", {0, 0, 1}},
                                         Answered{"Rate Close Close", {0, 0, 1}}));

TEST_P(RatingAnswers, CountOnceAndTheInterruptedSceneChangeIsMadeAgain) {
  ScriptedPart store("com.vaverirera.review.AppReviewBridge", {"launch"});
  ASSERT_TRUE(LeaveThePharmacy());
  EXPECT_TRUE(AudioController::IsSoundPlaying("jxt_rateme_dialogue"));
  std::map<std::string, Vec2> places;  // a quick finger doesn't see what has come to lie over them
  std::istringstream words(GetParam().taps);
  const std::vector<std::string> taps{std::istream_iterator<std::string>(words), {}};
  for (const std::string& name : taps) places[name] = play.MiddleOf(name);
  for (const std::string& name : taps) play.Tap(places[name]);
  play.Wait(1.5f);
  RateMeModule::OnDialogClosed();  // as from a finger that came down before the screen was covered

  EXPECT_EQ(std::ssize(store.calls), GetParam().counted[0]);
  if (!store.calls.empty()) store.listener("onComplete", {});
  play.WaitForScene("Other");
  EXPECT_EQ(Counted(), GetParam().counted);
}

TEST_F(Rating, IsAskedForOnlyOnlineNowAndThenAndAFewTimes) {
  Device::SetReachability(Reachability::None);
  EXPECT_FALSE(LeaveThePharmacy());
  Device::SetReachability(Reachability::MobileData);
  for (int closed = 0; closed < 3; ++closed) {
    ASSERT_TRUE(LeaveThePharmacy());
    play.Tap("Close");
    play.Wait(60);
    EXPECT_FALSE(LeaveThePharmacy());
    play.Wait(5);
  }
  EXPECT_FALSE(LeaveThePharmacy());

  Store::Delete("RateMeModule:closed");
  for (const auto& [key, limit] :
       {std::pair("RateMeModule:positive", 1), {"RateMeModule:negative", 2}}) {
    Store::SetInt(key, limit);
    EXPECT_FALSE(RateMeModule::IsValidEvaluation());
    Store::SetInt(key, limit - 1);
    EXPECT_TRUE(RateMeModule::IsValidEvaluation());
  }
}

TEST_F(Rating, OpenedByHandItLightsItsStarsAndLeadsToTheMenu) {
  Languages::SetLanguage(Languages::Language::Russian);
  World::Get().OpenScene("RateMeScene");
  play.Wait(1);
  EXPECT_EQ(play.TextOf("Question"), "Нравится наша больница?");
  play.Tap("Star2");
  EXPECT_EQ(play.PictureOf("Star1"), "RateMe/LitStar");
  EXPECT_EQ(play.PictureOf("Star2"), "RateMe/LitStar");
  EXPECT_EQ(play.PictureOf("Star3"), "RateMe/DarkStar");
  play.Tap("Rate");
  play.WaitForScene("MainMenu");
}

TEST(RatingInPlay, ComesBetweenAPharmacyAndTheHall) {
  using namespace Tavimor;
  AllowInterruptions();
  RoomPlay play("PharmacyDropsForHeart", Character::Panda, Need::PharmacyDrops);
  PlayThroughPharmacyDropsForHeart(play);
  play.LeaveByFinalPanel("RateMeScene");
  play.Wait(1);
  play.Tap("Close");
  play.WaitForScene("HospitalHallZeroFloor");
  EXPECT_EQ(Counted(), (Counters{0, 0, 1}));
}

TEST_F(Rating, CanLieOverAnyScene) {
  ASSERT_TRUE(RateMeModule::ShowDialogue(true));
  play.Wait(1);
  play.Tap("Close");
  play.Wait(1);
  EXPECT_FALSE(play.Has("Close"));
  EXPECT_EQ(Scene::Active().name(), "Empty");
  EXPECT_FALSE(RateMeModule::ShowDialogue(true)) << "not so soon";
}

}  // namespace
}  // namespace RateMePlugin
