#include "Game/Scripts/PatientFace.h"
#include "audio/AudioController.h"
#include "tests/Game/AllergyTest/Allergy.h"
#include "tests/support/HandPlay.h"

namespace Tavimor {

namespace {

using enum AlergyTest::AllergyType;

void Found(Allergens allergens) { JXT::BufferManager::SetVar(Constants::allergyTypes, allergens); }

class AllergyTest : public testing::TestWithParam<Character> {};
INSTANTIATE_TEST_SUITE_P(Patients, AllergyTest,
                         testing::Values(Character::Mirtel, Character::Lumetta_4));

TEST_P(AllergyTest, LeadsThroughFourRoomsToTheMixture) {
  RoomPlay play("AllergyTest", GetParam(), Need::AllergyTest);
  PlayThroughAllergyTest(play);
  play.WaitForScene("PharmacyMixture");
  EXPECT_EQ(NeedController::GetNeed(GetParam()), Need::PharmacyMixture);
  play.Wait(0.1f);
  EXPECT_FALSE(play.The<PatientFace>(play.patient).LooksIll()) << "it has just laughed";
}

TEST(Sample, FingerShowsTheStickUntilItIsDelivered) {
  RoomPlay play("AllergyTest");
  play.WaitForHintAt("TestStick");
  play.Drag("TestStick", Vec2(3, 3));
  EXPECT_TRUE(play.Has("StickPlace")) << "a miss leaves the outline there";
  play.Wait(0.5f);
  play.Carry("TestStick", "StickPlace");
  for (int second = 0; second < 12; ++second) {
    play.Wait(1);
    EXPECT_FALSE(play.HintShown()) << second;
  }
  play.WaitForHintAt("CottonStick");
}

TEST(Sample, AChildThatOnlyTapsTheStickIsToldToCarryIt) {
  RoomPlay play("AllergyTest");
  play.Wait(1);
  EXPECT_TRUE(play.Hears("how-carry", 10, 1.4f, [&] { play.Tap("TestStick"); }));
}

TEST(Sample, OneStickStandsInTheTubeAndIsSeenWhileTheCloseUpGrows) {
  RoomPlay play("AllergyTest");
  play.Wait(1.2f);
  play.Carry("TestStick", play.PlaceOf("StickPlace"));
  play.WaitFor("the close-up",
               [&] { return play.Thing("CloseUp").transform().localScale().x > 0; });
  EXPECT_GT(play.The<SpriteRenderer>("TestStick").order(),
            play.The<SpriteRenderer>("Dish").order());
  const Vec2 inTube = play.PlaceOf("TestStick") - play.PlaceOf("Tube");
  play.WaitFor("CottonStick");
  EXPECT_FALSE(play.Has("TestStick"));
  EXPECT_LT(Distance(play.PlaceOf("CottonStick"), play.PlaceOf("Tube") + inTube), 0.01f);
}

TEST(Sample, TheFingerShowsItsWholeWayAfterTheStickWasLetGo) {
  RoomPlay play("AllergyTest");
  TakeSample(play);
  play.WaitForHintAt("CottonStick");
  play.Tap("CottonStick");
  play.WaitForHintAt("CottonStick");
  play.Wait(2);
  EXPECT_TRUE(play.HintShown());
}

TEST(Sample, NoFingerComesWhileTheChildRubs) {
  RoomPlay play("AllergyTest");
  TakeSample(play);
  play.Press("CottonStick");
  play.Bring("Swab", "Dish");
  play.Wait(5.5f);
  EXPECT_FALSE(play.HintShown());
  play.Lift();
  play.WaitForHintAt("CottonStick", 5.5f);
}

TEST(Sample, GlassKeepsItsSpotsAndIsDoneBeforeTheLastIsWhole) {
  RoomPlay play("AllergyTest");
  const auto opacity = [&](const char* germ) { return play.The<SpriteRenderer>(germ).colour().a; };
  TakeSample(play);
  play.Wait(1);
  EXPECT_EQ(opacity("Germ1"), 0);
  RubGlass(play, 2.2f);
  const float second = opacity("Germ2");
  EXPECT_EQ(opacity("Germ1"), 1);
  EXPECT_GT(second, 0);
  play.Wait(2);
  EXPECT_EQ(opacity("Germ2"), second);
  RubGlass(play, 4.8f);
  EXPECT_NEAR(opacity("Germ4"), 0.968f, 0.001f);
  play.WaitForScene("FindAllergy");
}

TEST(FindAllergy, OnlyAllergensAreTickedAndEachColoursThePipette) {
  RoomPlay play("FindAllergy");
  play.WaitForHintAt("Pipette");
  const Allergens allergens = DrawnAllergens();
  ASSERT_EQ(std::set(allergens.begin(), allergens.end()).size(), 4u);
  const Vec2 home = play.PlaceOf("Pipette");

  for (const auto food : {Orange, Tomato, Fish, Mushroom, Milk, Nuts}) {
    if (std::ranges::count(allergens, food) > 0) continue;
    TestFood(play, food);
    EXPECT_TRUE(AudioController::IsSoundPlaying("qm_hosp-14"));
    EXPECT_LT(Distance(play.PlaceOf("Pipette"), home), 0.01f);
  }
  EXPECT_FALSE(play.Has("Tick"));

  for (size_t i = 0; i < allergens.size(); ++i) {
    const std::string icon = "Wanted" + std::to_string(i + 1);
    EXPECT_EQ(play.PictureOf(icon), std::string("AllergyTest/") + EnumName(allergens[i]));
    TestFood(play, allergens[i]);
    EXPECT_TRUE(play.Has(icon + "/Tick"));
    EXPECT_TRUE(play.The<SpriteRenderer>("Liquid").enabled());
    const bool white = play.The<SpriteRenderer>("Liquid").colour() == Colour{};
    EXPECT_EQ(white, allergens[i] == Milk);
    if (i < 3) play.Wait(2.7f);
  }
  play.Wait(0.6f);
  EXPECT_GT(play.PlaceOf("Holder").x, 3);
  EXPECT_NEAR(play.PlaceOf("Pipette").x, play.PlaceOf(EnumName(allergens.back())).x, 0.01f)
      << "it drips on the last food, too";
  play.WaitForScene("CheckHandAllergy");
}

TEST(FindAllergy, FingerLeadsOnlyToAllergensThatAreLeft) {
  HandPlay play("FindAllergy");
  play.Wait(1);
  TestFood(play, DrawnAllergens()[1]);
  for (size_t found = 2; found <= 4; ++found) {
    play.DoAsTheHandDoes();
    EXPECT_EQ(play.All("Tick").size(), found);
  }
}

TEST(FindAllergy, APipetteThatIsTakenBeforeItIsReadyIsInTheHandOnceItIs) {
  RoomPlay play("FindAllergy");
  play.Wait(1);
  TestFood(play, DrawnAllergens()[0]);
  play.Wait(2.2f);
  play.Press("Pipette");  // in its middle, where the beaker is seen
  EXPECT_FALSE(AudioController::IsSoundPlaying("Button - Click"));
  play.MoveTo(EnumName(DrawnAllergens()[1]));
  play.Wait(0.5f);
  play.Lift();
  play.Wait(1);
  EXPECT_EQ(play.All("Tick").size(), 2u);
}

TEST(FindAllergy, EachVisitDrawsAnew) {
  std::set<Allergens> draws;
  for (int visit = 0; visit < 3; ++visit) {
    RoomPlay play("FindAllergy");
    draws.insert(DrawnAllergens());
  }
  EXPECT_GT(draws.size(), 1u);
}

TEST(CheckHand, FingerShowsWhatIsLeftToPutOnTheArm) {
  RoomPlay play("CheckHandAllergy");
  for (const std::string number : {"1", "2", "3", "4"}) {
    play.WaitForHintAt("Icon" + number);
    play.Carry("Icon" + number, "IconPlace" + number);
    EXPECT_FALSE(play.HintShown());
  }
  for (const std::string number : {"1", "2", "3", "4"}) {
    play.WaitForHintAt("Pipette" + number);
    play.Carry("Pipette" + number, "DropPlace" + number);
  }
  play.WaitFor("the room to end", [&] { return play.HintShown() || !play.Has("BigArm"); });
  EXPECT_FALSE(play.HintShown());
}

TEST(CheckHand, WhatIsTakenOnItsWayInGoesBackToItsPlace) {
  RoomPlay play("CheckHandAllergy");
  const auto snatch = [&](const char* thing) {
    play.WaitFor("it to peep in", [&] { return play.PlaceOf(thing).y < 5.5f; });
    play.Drag(Vec2(play.PlaceOf(thing).x, 4.9f), Vec2(6, 4));
    play.Wait(2);
  };
  snatch("Icon1");
  EXPECT_NEAR(play.PlaceOf("Icon1").y, play.PlaceOf("Icon2").y, 0.01f);
  PutIconsOnArm(play);
  snatch("Pipette1");
  EXPECT_LT(Distance(play.PlaceOf("Pipette1"), play.PlaceOf("PipettePlace")), 0.01f);
}

TEST(CheckHand, WhatIsPutOnTheHandCountsToo) {
  RoomPlay play("CheckHandAllergy");
  const Vec2 hand(3.5f, -1.5f);
  play.Wait(3.7f);
  for (const char* icon : {"Icon1", "Icon2", "Icon3", "Icon4"}) play.Carry(icon, hand);
  play.Wait(2.8f);
  play.Carry("Pipette1", hand);
  play.WaitFor("Pipette1/Drop", 1);
}

TEST(CheckHand, FollowsThePanelsOrder) {
  Found({Nuts, Fish, Tomato, Milk});
  RoomPlay play("CheckHandAllergy", Character::Frog);
  play.Wait(3.7f);
  EXPECT_EQ(play.PictureOf("Icon1"), "AllergyTest/Tomato");
  EXPECT_EQ(play.PictureOf("Icon4"), "AllergyTest/Nuts");
  play.Drag("Icon2", Vec2(6, 2));
  EXPECT_EQ(play.PictureOf("IconShadow2"), "AllergyTest/Fish");
  play.Wait(0.4f);
  EXPECT_FALSE(play.Has("IconShadow2"));

  PutIconsOnArm(play);
  DropOnArm(play, 1);
  EXPECT_EQ(play.The<SpriteRenderer>("Pipette1/Drop").colour(), Colour::Hex("#F4524F"));
}

class FewAllergens : public testing::TestWithParam<std::pair<Allergens, int>> {};
INSTANTIATE_TEST_SUITE_P(Pipettes, FewAllergens,
                         testing::Values(std::pair{Allergens{Milk, Fish}, 2},
                                         std::pair{Allergens{}, 4}));

TEST_P(FewAllergens, StillEndTheCheck) {
  const auto& [allergens, pipettes] = GetParam();
  Found(allergens);
  RoomPlay play("CheckHandAllergy");
  PutIconsOnArm(play, pipettes);
  for (int number = 1; number <= pipettes; ++number) DropOnArm(play, number);
  play.WaitForScene("AllergyTestFinalRecipe");
}

}  // namespace

}  // namespace Tavimor
