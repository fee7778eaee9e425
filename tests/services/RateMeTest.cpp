#include <gmock/gmock.h>

#include "core/Runtime/Localisation/Languages.h"
#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "engine/device/ScriptedClients.h"
#include "services/AdsManager.h"
#include "services/RateMeModule.h"
#include "tests/Game/Dentist/Cabinet.h"
#include "tests/Game/Infection/Vaccination.h"
#include "tests/Game/Pharmacy/PharmacySteps.h"
#include "tests/support/Interruptions.h"
#include "tests/support/OnAPhone.h"
#include "tests/support/Play.h"

namespace RateMePlugin {
namespace {

const OnAPhone kSuites{"Rating", "RatingInPlay", "RatingAnswers"};

using JXT::SceneLoaderBase;
using Tavimor::Character;
using Tavimor::Need;
using Tavimor::RoomPlay;
using Counters = std::array<int, 3>;  // good, bad, closed

Counters Counted() {
  return {Store::GetInt("RateMeModule:positive"), Store::GetInt("RateMeModule:negative"),
          Store::GetInt("RateMeModule:closed")};
}

struct Rating : testing::Test {
  Rating() { AllowInterruptions(); }

  // Whether the question comes on the way from a room.
  bool Leave(const std::string& room) {
    World::Get().OpenScene(room);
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

struct RatingAnswers : testing::TestWithParam<Answered> {};
INSTANTIATE_TEST_SUITE_P(Taps, RatingAnswers,
                         testing::Values(Answered{"Star5", {1, 0, 0}},
                                         Answered{"Star4 Rate Rate", {1, 0, 0}},
                                         Answered{"Star4 Close Close", {1, 0, 0}},
                                         Answered{"Star3 Rate Rate Star5", {0, 1, 0}},
                                         Answered{"Star5 Star1 Close", {0, 0, 1}},
                                         Answered{"Rate Close Close", {0, 0, 1}}));

TEST_P(RatingAnswers, CountOnceAndTheInterruptedSceneChangeIsMadeAgain) {
  ScriptedPart store("com.vaverirera.review.AppReviewBridge", {"launch"});
  AllowInterruptions();
  RoomPlay play("PharmacyDropsForHeart", Character::Panda, Need::PharmacyDrops);
  Tavimor::PlayThroughPharmacyDropsForHeart(play);
  play.LeaveByFinalPanel("RateMeScene");
  play.Wait(1);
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
  play.WaitForScene("HospitalHallZeroFloor");
  EXPECT_EQ(Counted(), GetParam().counted);
}

TEST_F(Rating, IsAskedForOnlyOnlineNowAndThenAndAFewTimes) {
  Device::SetReachability(Reachability::None);
  EXPECT_FALSE(Leave("PharmacyMixture"));
  Device::SetReachability(Reachability::MobileData);
  for (int closed = 0; closed < 3; ++closed) {
    ASSERT_TRUE(Leave("PharmacyMixture"));
    play.Tap("Close");
    play.Wait(60);
    EXPECT_FALSE(Leave("PharmacyMixture"));
    play.Wait(5);
  }
  EXPECT_FALSE(Leave("PharmacyMixture"));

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
  play.Tap("Star5");
  play.Tap("Star2");
  play.Wait(1.5f);
  EXPECT_EQ(Counted(), Counters{}) << "only a good star is handed in by itself";
  EXPECT_EQ(play.PictureOf("Star1"), "RateMe/LitStar");
  EXPECT_EQ(play.PictureOf("Star2"), "RateMe/LitStar");
  EXPECT_EQ(play.PictureOf("Star3"), "RateMe/DarkStar");
  play.Tap("Rate");
  play.WaitForScene("MainMenu");
}

// The hall lets the patient in by the door of the room, which the question must not hide from it.
void CloseOnTheWayHome(RoomPlay& play) {
  const std::string room = Scene::Active().name();
  play.LeaveByFinalPanel("RateMeScene");
  play.Wait(1);
  play.Tap("Close");
  play.WaitFor("the hall", [] { return Scene::Active().name().starts_with("HospitalHall"); });
  play.Wait(2);
  EXPECT_EQ(SceneLoaderBase::GetPreviousSceneName(), room);
}

TEST(RatingInPlay, FollowsTheVaccination) {
  AllowInterruptions();
  RoomPlay play("Infection", Character::Frog, Need::Injection);
  Tavimor::PlayThroughInfection(play);
  CloseOnTheWayHome(play);
}

TEST(RatingInPlay, FollowsTheDentist) {
  using namespace Dravellis::DentistCabinet;
  AllowInterruptions();
  Cabinet play(Visit("Brushing"));
  PlayThroughDentist(play);
  CloseOnTheWayHome(play);
}

TEST(RatingInPlay, TakesThePlaceOfTheInterstitial) {
  AllowInterruptions();
  auto& adverts = Clients::Use<Adverts, ScriptedAdverts>();
  adverts.ready = {AdKind::Interstitial};
  Store::SetInt("FinishedTutorial", 1);
  Play play("PharmacyMixture");
  JXT::AdsManager::CreateManager();
  SceneLoaderBase::SwitchToScene("Other");
  ASSERT_TRUE(play.WaitForScene("RateMeScene"));
  play.Wait(1);
  play.Tap("Close");
  play.WaitForScene("Other");
  EXPECT_THAT(adverts.shown, testing::IsEmpty());
}

TEST_F(Rating, FollowsThePharmaciesButNotTheirShelves) {
  for (const std::string room : {"FillPharmacyShelves", "PharmacyOintment", "PharmacyPills"}) {
    const bool asked = Leave(room);
    EXPECT_EQ(asked, room != "FillPharmacyShelves") << room;
    if (asked) play.Tap("Close");
    play.Wait(70);
  }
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
