#include <set>

#include "Game/Scripts/CharacterAnimatorController.h"
#include "audio/AudioController.h"
#include "tests/Game/Ophthalmologist/OphthalmologistPlay.h"

namespace Tavimor {
namespace {

std::set<std::string> ChartOf(const Play& play) {
  std::set<std::string> pictures;
  for (const std::string row : {"Top", "Middle", "Bottom"}) {
    for (const char* column : {"1", "2", "3"}) {
      pictures.insert(play.PictureOf(row + column + "/Symbol"));
    }
  }
  return pictures;
}

// By the seed of chance, so that the targets come in several orders.
class AtTheChart : public testing::TestWithParam<unsigned> {};
INSTANTIATE_TEST_SUITE_P(Draws, AtTheChart, testing::Values(1u, 2u, 3u));

TEST_P(AtTheChart, EachTargetIsAskedOnceAndOnlyItsSymbolIsRight) {
  Random::Seed(GetParam());
  using enum AnimatorParameters;
  struct Paw {
    AnimatorParameters held, lowered;
  };
  std::map<std::string, Paw> targets = {{"Top1", {IdleFirst, HideFirst}},
                                        {"Middle1", {IdleSecond, HideSecond}},
                                        {"Bottom1", {IdleThird, HideThird}}};
  RoomPlay play("Ophthalmologist", Character::Lion, Need::Ophthalmologist);
  const auto& cat = play.The<CharacterAnimatorController>("Pimsy");
  const auto chart = ChartOf(play);
  EXPECT_EQ(chart.size(), 9u);

  while (!targets.empty()) {
    ASSERT_TRUE(WaitForAnswers(play));
    const auto ringed = [&](const auto& target) { return play.Has(target.first + "/Ring"); };
    ASSERT_EQ(play.All("Ring").size(), 1u);
    ASSERT_EQ(std::ranges::count_if(targets, ringed), 1);
    const auto target = targets.extract(std::ranges::find_if(targets, ringed));
    EXPECT_EQ(play.PictureOf("Answer3/Symbol"), play.PictureOf(target.key() + "/Symbol"));
    for (const std::string wrong : {"Answer1", "Answer2"}) {
      EXPECT_FALSE(chart.contains(play.PictureOf(wrong + "/Symbol")));
    }
    const Transform& right = play.Thing("Answer3").transform();
    play.WaitFor("the right answer to pulse", [&] { return right.localScale().x > 1.02f; }, 5);
    play.Wait(3);
    play.Tap("Answer1");
    EXPECT_TRUE(AudioController::IsSoundPlaying("qm_hosp-14"));
    EXPECT_EQ(cat.parameter(), target.mapped().held);
    play.Wait(0.1f);
    EXPECT_NE(play.Thing("Answer1").transform().localAngles().z, 0)
        << "a wrong card shakes its head";
    play.WaitFor("the right answer to pulse on", [&] { return right.localScale().x > 1.02f; }, 2);

    play.Tap("Answer3");
    EXPECT_FALSE(AudioController::IsSoundPlaying("qm_hosp-15"));  // the other line isn't over
    play.Tap("Answer3");                                          // counts once
    play.WaitFor(
        "the paw to sink", [&] { return cat.parameter() == target.mapped().lowered; }, 1.1f);
  }
  play.LeaveByFinalPanel("HospitalHallZeroFloor");
  EXPECT_EQ(NeedController::GetNeed(Character::Lion), Need::None);
}

TEST(Ophthalmologist, ASecondVisitHasAWholeChartAgain) {
  for (const Character patient : {Character::Cat, Character::Lumetta_5}) {
    NeedController::ClearAllNeed(Character::None);
    RoomPlay play("Ophthalmologist", patient, Need::XRay);
    EXPECT_EQ(ChartOf(play).size(), 9u);
    PlayThroughOphthalmologist(play);
    play.LeaveByFinalPanel();
    EXPECT_EQ(NeedController::GetNeed(patient), Need::XRay);
    play.WaitForScene("HospitalHallFirstFloor");
  }
}

TEST(Ophthalmologist, TheFirstTargetIsDrawnAnew) {
  std::set<float> heights;
  for (int visit = 0; visit < 6; ++visit) {
    RoomPlay play("Ophthalmologist");
    play.WaitFor("Ring");
    heights.insert(play.All("Ring").at(0)->transform().position().y);
  }
  EXPECT_GT(heights.size(), 1u);
}

TEST(Ophthalmologist, TheCatPointsAlsoAfterAPauseOnItsWayIn) {
  RoomPlay play("Ophthalmologist");
  play.Wait(0.5f);
  play.Tap("PauseButton");
  play.Wait(5);
  play.Tap("GoOn");
  play.Wait(5);
  using enum AnimatorParameters;
  const auto pose = play.The<CharacterAnimatorController>("Pimsy").parameter();
  EXPECT_TRUE(pose == IdleFirst || pose == IdleSecond || pose == IdleThird) << EnumName(pose);
}

TEST(Ophthalmologist, AnswersOnTheMovingStripStillClearTheRoom) {
  RoomPlay play("Ophthalmologist", Character::Cat, Need::Ophthalmologist);
  for (int turn = 0; turn < 3; ++turn) {
    play.WaitFor("the strip to peep in", [&] { return play.PlaceOf("Strip").y < 4.6f; });
    play.Tap("Answer3");
    play.Wait(0.8f);
    EXPECT_GT(play.PlaceOf("Strip").y, 6);
  }
  play.WaitFor(
      "the cat to leave", [&] { return play.PlaceOf("Pimsy") == play.PlaceOf("Outside"); }, 4);
  EXPECT_FALSE(AudioController::IsSoundPlaying("Steps"));
}

// Of the same point of both on white paper, on average: 0 to 3.
float DifferenceBetween(const std::string& one, const std::string& other) {
  constexpr int kSize = 25;
  const auto drawn = [](const std::string& symbol) {
    const auto picture = Picture::Load(symbol.substr(symbol.find('/') + 1));
    return picture->Render(kSize / picture->size().x);
  };
  const Pixels a = drawn(one), b = drawn(other);
  float sum = 0;
  for (size_t i = 0; i < a.bytes.size(); ++i) {
    const auto onPaper = [i](const Pixels& from) {
      const float alpha = from.bytes[i / 4 * 4 + 3] / 255.0f;
      return i % 4 == 3 ? 0 : 1 - alpha * (1 - from.bytes[i] / 255.0f);
    };
    sum += std::abs(onPaper(a) - onPaper(b));
  }
  return sum / (kSize * kSize);
}

TEST(ChartSymbols, AreEasyToTellFromOneAnother) {
  const auto symbols = Resources::List("Pictures/Ophthalmologist/Symbols");
  ASSERT_EQ(symbols.size(), 15u);
  for (const auto& one : symbols) {
    for (const auto& other : symbols) {
      if (one >= other) continue;
      EXPECT_GT(DifferenceBetween(one, other), 0.2f) << one << " and " << other;
    }
  }
}

}  // namespace
}  // namespace Tavimor
