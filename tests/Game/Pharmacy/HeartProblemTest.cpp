#include "Game/Scripts/Heart_problem/HeartProblemController.h"
#include "Game/Scripts/Heart_problem/Hearts.h"
#include "audio/AudioController.h"
#include "tests/Game/Pharmacy/PharmacySteps.h"

namespace Tavimor {
namespace {

struct HeartRoom : testing::TestWithParam<Character> {};
INSTANTIATE_TEST_SUITE_P(Patients, HeartRoom,
                         testing::Values(Character::Pelko, Character::Frog, Character::Lumetta_3));

TEST_P(HeartRoom, SendsThePatientOnForAMixture) {
  RoomPlay play("HeartProblem", GetParam(), Need::HeartProblem);
  const auto turn = [&] { return play.Thing(play.patient).transform().angles().y; };
  int endings = 0;
  HeartProblem::HeartProblemController::OnCollectAllStars += {&*Camera::Main(), [&] { ++endings; }};
  PlayThroughHeartProblem(play);
  HeartProblem::HeartCalculator::AddHeart(1);  // a sixth changes nothing
  EXPECT_LT(
      Distance(play.PlaceOf(play.patient + "/Sensor3"), play.PlaceOf(play.patient + "/Mark3")),
      0.001f);
  EXPECT_EQ(turn(), GetParam() == Character::Pelko ? 180 : 0);
  EXPECT_EQ(NeedController::GetNeed(GetParam()), Need::PharmacyMixture)
      << "the child may leave now";
  play.Wait(1);
  EXPECT_EQ(turn(), 0);
  EXPECT_FALSE(AudioController::IsSoundPlaying("Run"));
  play.WaitForScene("PharmacyMixture");
  EXPECT_EQ(endings, 1);
}

TEST(HeartRun, SensorsGoOnInTheirOrderAndEachHeartCountsOnce) {
  HeartProblem::HeartCalculator::AddHeart(5);  // of an earlier visit
  RoomPlay play("HeartProblem");
  const auto onPatient = [&] {
    return play.Thing("Cat/Sensors").GetAllInChildren<HeartProblem::Electrode>().size();
  };
  play.Drag("Sensor2", "Cat");
  play.WaitFor("Thought1");
  EXPECT_EQ(onPatient(), 0u);

  play.Press("Sensor1");
  play.MoveTo(Target("Cat/Mark1") + Vec2(1, -1));
  play.MoveTo(Vec2(4, 3), 1);
  play.Lift();
  EXPECT_EQ(onPatient(), 1u);
  EXPECT_LT(Distance(play.PlaceOf("Cat/Sensor1"), play.PlaceOf("Cat/Mark1")), 0.001f)
      << "it has left the finger";
  play.Drag("Sensor2", Vec2(5, 3));
  play.Wait(1.1f);
  EXPECT_FALSE(play.Has("Cardiogram"));
  play.Tap("Sensor3");
  play.Wait(3.5f);
  EXPECT_EQ(onPatient(), 3u);
  EXPECT_FALSE(play.HintShown());
  play.WaitForHintAt("Heart1", 1);

  const Vec2 heart = play.PlaceOf("Heart1");
  play.Tap(heart);
  play.Tap(heart);
  play.WaitFor("FlyingHeart", 1);
  EXPECT_FLOAT_EQ(play.The<SpriteRenderer>("Fill").hiddenRight(), 0.8f);
  play.Wait(18);
  EXPECT_FALSE(play.HintShown());
  play.WaitFor("the hand", [&] { return play.HintShown(); }, 2);
  play.Tap(play.Hints().at(0));
  EXPECT_FLOAT_EQ(play.The<SpriteRenderer>("Fill").hiddenRight(), 0.6f);
}

TEST(HeartRun, AHeartThatIsTappedAsOthersComeFliesToo) {
  // It pops by then, or is only pressed.
  for (const auto& [heart, seconds] : {std::pair("Heart1", 7.7f), {"Heart3", 7.9f}}) {
    RoomPlay play("HeartProblem");
    for (int i = 1; i <= 3; ++i) play.Tap(Join("Sensor", i));
    play.WaitFor("Cardiogram");
    play.Wait(seconds);
    play.Tap(heart);
    play.WaitFor("FlyingHeart", 1);
  }
}

TEST(HeartRun, AHeartThatIsHiddenWhileItPopsComesBackWhole) {
  RoomPlay play("HeartProblem");
  for (int i = 1; i <= 3; ++i) play.Tap(Join("Sensor", i));
  play.Wait(1);
  play.Tap("Heart1");
  play.Thing("Cardiogram").SetActive(false);
  play.Thing("Cardiogram").SetActive(true);
  play.Wait(1);
  ASSERT_TRUE(play.Has("Heart1"));
  play.Tap("Heart1");
  play.WaitFor("FlyingHeart", 1);
  EXPECT_EQ(play.All("FlyingHeart").size(), 1u);
}

}  // namespace
}  // namespace Tavimor
