#include "tests/Game/GeneralExamination/Examination.h"

namespace Tavimor {
namespace {

class OnTheScale : public testing::TestWithParam<Character> {};
INSTANTIATE_TEST_SUITE_P(Patients, OnTheScale,
                         testing::Values(Character::Cat, Character::Panda, Character::Lumetta_3));

TEST_P(OnTheScale, ThePatientIsMeasuredByTouches) {
  Examination play("HeightWeightMeasurement", GetParam());
  play.PutPatientOn("Platform");
  EXPECT_NEAR(play.PlaceOf(play.patient).y, play.PlaceOf("Scale").y, 0.01f);

  // In as many presses as the child wants.
  const float top = play.PlaceOf("HeightBar").y;
  play.HoldButton(0.5f);
  const float between = play.PlaceOf("HeightBar").y;
  EXPECT_LT(between, top);
  play.Wait(1);
  EXPECT_EQ(play.PlaceOf("HeightBar").y, between);
  EXPECT_EQ(Number("Height"), 0);
  play.HoldButton(3);

  play.WaitForScene("MeasurePressure");
  EXPECT_EQ(NeedController::GetNeed(GetParam()), Need::GeneralExamination);
  EXPECT_FALSE(Store::Has("DantistRunned"));
}

TEST(HeightWeightMeasurement, CountsUpAndStays) {
  Examination play("HeightWeightMeasurement");
  play.PutPatientOn("Platform");
  play.HoldButton(3);
  play.WaitFor("the count", [] { return Number("Height") >= 110 && Number("Weight") >= 15; });
  play.Wait(1);
  EXPECT_LT(Number("Height"), 120);
  EXPECT_LT(Number("Weight"), 25) << "a child's weight";
}

TEST(HeightWeightMeasurement, ShowsWhatToTouchNext) {
  Examination play("HeightWeightMeasurement");
  EXPECT_FALSE(play.Has("Outline"));
  play.Wait(5.5f);
  EXPECT_TRUE(play.HintPointsAt("Cat"));

  // Dropped elsewhere the patient goes home, but its place on the scale has been seen.
  const Vec2 home = play.PlaceOf("Cat");
  play.Drag("Cat", Vec2(-2.5f, 0));
  play.Wait(0.5f);
  EXPECT_EQ(play.PlaceOf("Cat"), home);
  EXPECT_TRUE(play.Has("Outline"));
  EXPECT_FALSE(play.HintPointsAt("Cat"));
  play.WaitForHintAt("Cat", 5.5f);

  play.PutPatientOn("Platform");
  EXPECT_FALSE(play.HintShown());
  play.Wait(5);
  EXPECT_TRUE(play.HintPointsAt("Button"));
  play.Tap("Button");  // which is to be held
  EXPECT_FALSE(play.HintShown());
  play.WaitForHintAt("Button", 5.5f);
}

TEST(HeightWeightMeasurement, DoesNothingMoreOnceItIsLeft) {
  Examination play("HeightWeightMeasurement");
  play.PutPatientOn("Platform");
  play.HoldButton(3);
  play.WaitFor("the joy", [] { return Number("Height") >= 110 && Number("Weight") >= 15; });
  play.Wait(1.5f);
  World::Get().OpenScene("Empty");
  play.Wait(5);
  EXPECT_EQ(Scene::Active().name(), "Empty");
}

}  // namespace
}  // namespace Tavimor
