#include <set>

#include "tests/Game/Infection/Vaccination.h"

namespace Tavimor {
namespace {

using Infection::InfectionController;

constexpr float kTableView = 5 * 0.69436574f;

std::string WrongVial() { return RightVial() == "Vials/Green" ? "Vials/Pink" : "Vials/Green"; }

class Vaccination : public testing::TestWithParam<Character> {};
INSTANTIATE_TEST_SUITE_P(Patients, Vaccination,
                         testing::Values(Character::Cat, Character::Frog, Character::Lumetta_4));

TEST_P(Vaccination, CuresByTaps) {
  RoomPlay play("Infection", GetParam(), Need::Injection);
  PlayThroughInfection(play);
  play.WaitFor(play.patient + "/Patch");
  play.WaitFor("the whole room", [] { return Camera::Main()->size() == 5; });
  play.WaitFor("WellDone");
  EXPECT_EQ(NeedController::GetNeed(GetParam()), Need::None);
  play.Wait(2);
  EXPECT_LT(Camera::Main()->size(), kTableView) << "at last it shows who was treated";
  play.LeaveByFinalPanel("HospitalHallZeroFloor");
}

TEST(InfectionRoom, PatientWithAnotherNeedKeepsIt) {
  RoomPlay play("Infection", Character::Lion, Need::Dentist);
  PlayThroughInfection(play);
  play.WaitFor("WellDone");
  EXPECT_EQ(NeedController::GetNeed(Character::Lion), Need::Dentist);
  play.LeaveByFinalPanel("HospitalHallFirstFloor");
}

TEST(InfectionRoom, HandShowsEachStepAndDraggingDoesItOnce) {
  static int smears = 0, patches = 0;
  Infection::Cotton::OnCompleteSmear += [] { ++smears; };
  Infection::Patch::OnGluePatch += [] { ++patches; };
  RoomPlay play("Infection", Character::Koala, Need::Injection);
  for (const std::string& thing : std::vector<std::string>{RightVial(), "CupboardSyringe",
                                                           "CupboardCotton", "CupboardPatch"}) {
    play.WaitForHintAt(thing);
    play.Carry(thing, "OpenBox");
  }
  play.WaitForHintAt("Microscope");
  play.Wait(1);
  EXPECT_NEAR(Camera::Main()->size(), kTableView, 1e-3);
  play.Tap("Microscope");
  play.WaitFor("Germs");
  for (int tap = 0; tap < 2; ++tap) {
    const size_t before = LivingGerms(play).size();
    play.WaitFor("the hand", [&] { return play.HintShown(); });
    play.Wait(0.5f);
    const Vec2 hand = play.Hints().at(0);
    EXPECT_TRUE(std::ranges::any_of(LivingGerms(play), [&](const auto& germ) {
      return Distance(play.MiddleOf(germ), hand) < 0.1f;
    }));
    play.Tap(hand);
    EXPECT_LT(LivingGerms(play).size(), before);  // another one may lie below it
  }
  ChaseGerms(play);
  WaitUntilUsable(play, "Cotton");
  play.Tap("Syringe");  // too early, which the hand forgets
  const std::string arm = play.patient + "/MarkPoint";
  for (const auto& [tool, place] : std::vector<std::pair<std::string, std::string>>{
           {"Cotton", arm}, {"Syringe", "OverVaccine"}, {"Syringe", arm}, {"Patch", arm}}) {
    WaitUntilUsable(play, tool);
    play.WaitForHintAt(tool);
    EXPECT_LT(Distance(play.Hints().at(0), play.PlaceOf(tool)), 0.2) << tool;
    play.Carry(tool, play.PlaceOf(place));
  }
  play.LeaveByFinalPanel("HospitalHallZeroFloor");
  EXPECT_EQ(smears, 1);
  EXPECT_EQ(patches, 1);
}

TEST(InfectionRoom, SyringeWorksWhetherItOrTheFingerIsOnTheTarget) {
  // Both a little low; the syringe hangs half a unit to the left of the finger, and above it.
  for (const Vec2 off : {Vec2(0, -0.3f), Vec2(0.5f, -0.8f)}) {
    SCOPED_TRACE(off.x);
    RoomPlay play("Infection", Character::Frog);
    PlayUpToTheTreatment(play);
    WaitUntilUsable(play, "Cotton");
    play.Tap("Cotton");
    for (const char* target : {"Vaccine", "Frog/MarkPoint"}) {
      WaitUntilUsable(play, "Syringe");
      play.Drag("Syringe", play.PlaceOf(target) + off);
      EXPECT_FALSE(play.The<Infection::CollectInstrument>("Syringe").usable()) << target;
    }
    WaitUntilUsable(play, "Patch");
  }
}

TEST(InfectionRoom, VaccinesDifferByMoreThanTheirColours) {
  RoomPlay play("Infection");
  std::set<std::string> signs;
  for (const char* vaccine :
       {"Pink", "Violette", "Orange", "DrakBlue", "LightBlue", "Green", "WhitePink"}) {
    signs.insert(play.PictureOf(Join("Vials/", vaccine, "/Sign")));
  }
  EXPECT_EQ(signs.size(), 7u);
}

TEST(InfectionRoom, OnlyWhatIsWantedCountsAndOnlyOnce) {
  static int searches = 0;
  InfectionController::OnFindAllInstuments += [] { ++searches; };
  RoomPlay play("Infection", Character::Mouse, Need::Injection);
  play.Tap(RightVial());  // still in the cupboard
  play.Wait(3.2f);
  const Vec2 place = play.PlaceOf(WrongVial());
  play.Carry(WrongVial(), "OpenBox");
  play.Wait(1);
  EXPECT_LT(Distance(play.PlaceOf(WrongVial()), place), 0.01);

  play.WaitFor("Peeking/Shown");
  EXPECT_TRUE(play.Has("WishedVaccine/" + EnumName(InfectionController::GetRightVaccine())));
  play.Press(RightVial());
  play.Bring(RightVial(), "OpenBox", 0.2f);
  EXPECT_FALSE(play.Has("WishedSyringe")) << "the cloud doesn't change while it is seen";
  EXPECT_TRUE(play.Has(WrongVial())) << "it shrinks away";
  play.Wait(1);
  play.Lift();
  play.Wait(2);
  EXPECT_EQ(play.Thing(WrongVial()).transform().localScale().x, 0);
  for (const auto& [thing, isWrong] : {std::pair("CupboardPatch", true),
                                       {"CupboardPills", true},
                                       {"CupboardSyringe", false},
                                       {"CupboardCotton", false}}) {
    play.Tap(thing);
    play.Wait(0.08f);
    EXPECT_EQ(play.Thing(thing).transform().localAngles().z != 0, isWrong) << thing;
    play.Wait(0.52f);
  }
  play.WaitFor("WishedPatch");
  EXPECT_EQ(searches, 0);
  play.Tap("CupboardPatch");
  EXPECT_EQ(searches, 1);

  play.WaitUntilGone("Peeking/Shown");
  for (int second = 0; second < 10; ++second) {
    play.Wait(1);
    ASSERT_FALSE(play.Has("Peeking/Shown")) << "nothing is left to wish for";
  }
}

TEST(InfectionRoom, ThePlasterIsTickedOnThePanelOnceItIsFound) {
  RoomPlay play("Infection");
  play.Wait(3.2f);
  play.Tap(RightVial());
  play.Wait(2.7f);
  for (const char* thing : {"CupboardSyringe", "CupboardCotton"}) {
    play.Tap(thing);
    play.Wait(0.5f);
  }
  EXPECT_FALSE(play.Has("WantedPatch/Check"));
  play.Tap("CupboardPatch");  // while its picture still grows
  play.Wait(1);
  EXPECT_TRUE(play.Has("WantedPatch/Check"));
}

TEST(InfectionRoom, SyringeTakesTheChosenVaccineToTheArm) {
  RoomPlay play("Infection", Character::Cat, Need::Injection);
  FillVaccinationBox(play);
  play.Wait(5);
  play.Tap("Microscope");
  ChaseGerms(play);
  for (const char* tool : {"Cotton", "Syringe", "Syringe"}) {
    WaitUntilUsable(play, tool);
    play.Tap(tool);
  }
  play.Wait(1);
  const Vec2 besideArm = play.PlaceOf(play.patient + "/MarkPoint") + Vec2(1, 0);
  EXPECT_LT(Distance(play.PlaceOf("Room/Syringe"), besideArm), 0.03);
  const std::string vial = "Vaccine/" + EnumName(InfectionController::GetRightVaccine());
  EXPECT_EQ(play.The<SpriteRenderer>("Room/Syringe/Medicine").colour(),
            play.The<SpriteRenderer>(vial).colour());
}

class EarlyMicroscope : public testing::TestWithParam<float> {};
INSTANTIATE_TEST_SUITE_P(Seconds, EarlyMicroscope, testing::Values(0.6f, 3.0f));

TEST_P(EarlyMicroscope, LeavesTheCameraOnTheGerms) {
  RoomPlay play("Infection", Character::Panda, Need::Injection);
  FillVaccinationBox(play);
  play.Wait(GetParam());
  play.Tap(play.PlaceOf("Microscope"));
  play.Wait(6);
  EXPECT_EQ(Camera::Main()->size(), 5);
  ChaseGerms(play);
  WaitUntilUsable(play, "Cotton");
  EXPECT_NEAR(Camera::Main()->size(), kTableView, 1e-3);
}

TEST(InfectionRoom, NeedleCatchesOneGermAtEachPress) {
  RoomPlay play("Infection", Character::Dog1, Need::Injection);
  FillVaccinationBox(play);
  play.Wait(5);
  play.Tap("Microscope");
  play.WaitFor("Germs");
  for (const size_t left : {11u, 10u}) {
    play.Press(Vec2(-4.9f, -0.3f));
    play.MoveOver("Tray", 2);
    play.Lift();
    EXPECT_EQ(LivingGerms(play).size(), left);
  }
  EXPECT_NEAR(play.The<SpriteRenderer>("Bar/Fill").hiddenRight(), 10.0 / 12, 1e-4);
}

}  // namespace
}  // namespace Tavimor
