/*
 * Leaves rooms through the house in the pause panel, at the start, right after the last step or
 * while the patient rejoices, and checks that nothing earned is lost or paid twice. StepsOf plays
 * a room to its last step and TouchTheHouse leaves it. What counts is then read from
 * NeedController, Bank and Storage, which outlast the scene. A cure is recorded in the room but
 * paid in the hall on the ground floor, while a game is paid by the room itself.
 */
#include "Game/Scripts/Ambulance/Storage/Storage.h"
#include "tests/Game/Ambulance/PlayThrough.h"
#include "tests/Game/HospitalHall/HallPlay.h"
#include "tests/Game/WholeGame/Steps.h"

namespace Tavimor::WholeGame {
namespace {

using namespace HospitalHall;

// --- The house in the pause panel leads to where the room belongs ---

struct House {
  std::string room, home;
};
// PrintToStringParamName makes the test's name from this, so within a suite each room may stand
// only once: HikeBurn gives Of/Houses.LeadToWhereTheRoomBelongs/HikeBurn.
void PrintTo(const House& house, std::ostream* out) { *out << house.room; }

struct Houses : testing::TestWithParam<House> {};
INSTANTIATE_TEST_SUITE_P(
    Of, Houses,
    testing::Values(House{"TomographMRI", kFirstFloor}, House{"EmergencyRoomSplinter", kFirstFloor},
                    House{"FightingInfection", kFirstFloor}, House{"FindAllergy", kSecondFloor},
                    House{"PharmacyMixture", kSecondFloor},
                    House{"FillPharmacyShelves", kSecondFloor},
                    House{"StomachProblemCabinet", kThirdFloor},
                    House{"DentistSuitcase", kThirdFloor}, House{"PlayroomGeneral", kGroundFloor},
                    House{"PlayroomColoringBook", "PlayroomGeneral"},
                    House{"AmbulanceRoad", "GeneralAmbulance"},
                    House{"FillAmbulanceMedications", "GeneralAmbulance"},
                    House{"InflateAmbulanceTires", kGroundFloor}, House{"HikeBurn", "HikeGeneral"}),
    testing::PrintToStringParamName());

TEST_P(Houses, LeadToWhereTheRoomBelongs) {
  RoomPlay play(GetParam().room);
  play.Wait(0.5f);
  TouchTheHouse(play);
  play.WaitForScene(GetParam().home);
}

// --- What is done counts from the last step on ---

struct Examinations : testing::TestWithParam<House> {};
INSTANTIATE_TEST_SUITE_P(Of, Examinations,
                         testing::Values(House{"XRayCabinet", kThirdFloor},
                                         House{"HeartProblem", kFirstFloor},
                                         House{"GeneralInspectionPhonendoscope", kSecondFloor},
                                         House{"GeneralInspectionTermometer", kSecondFloor},
                                         House{"StomachProblemCabinet", kThirdFloor}),
                         testing::PrintToStringParamName());

TEST_P(Examinations, SendAPatientOnThatIsLeftAtOnce) {
  static const std::map<std::string, Need> kNeeds{
      {"XRayCabinet", Need::XRay},
      {"HeartProblem", Need::HeartProblem},
      {"GeneralInspectionPhonendoscope", Need::Phonedo},
      {"GeneralInspectionTermometer", Need::Thermometer},
      {"StomachProblemCabinet", Need::Stomach}};
  // The second member of House is called floor here, since all homes in this suite are floors of
  // the hospital.
  const auto& [room, floor] = GetParam();
  Store::SetInt("FirstTimeInHall", 1);
  HospitalHallLoader::SaveCharacterIn(Character::Frog, HospitalHallLoader::HospitalPlace::Door);
  RoomPlay play(room, Character::Frog, kNeeds.at(room));
  StepsOf(room)(play);
  TouchTheHouse(play);
  play.WaitForScene(floor);
  play.Wait(2.5f);
  const Need need = NeedController::GetNeed(Character::Frog);
  // None would mean that the examination has cured the patient, and the old need that it didn't
  // count. After XRayCabinet, Frog must need something that is neither None nor XRay.
  EXPECT_NE(need, Need::None);
  EXPECT_NE(need, kNeeds.at(room));
  // The cloud over the patient has to show the same need that the controller holds, or the child
  // would be sent to the wrong room.
  EXPECT_EQ(play.The<Patient>("Frog").cloud->need(), need);
}

struct LastStep {
  std::string room;
  Need need;
  std::string home;
};
void PrintTo(const LastStep& last, std::ostream* out) { *out << last.room; }

struct LastSteps : testing::TestWithParam<LastStep> {};
INSTANTIATE_TEST_SUITE_P(
    Of, LastSteps,
    testing::Values(LastStep{"Infection", Need::Injection, kFirstFloor},
                    LastStep{"Ophthalmologist", Need::Ophthalmologist, kFirstFloor},
                    LastStep{"TomographMRI", Need::GeneralExamination, kFirstFloor},
                    LastStep{"NewDentistCabinet", Need::Dentist, kThirdFloor},
                    LastStep{"PharmacyPills", Need::PharmacyPills, kSecondFloor},
                    LastStep{"PharmacyMixture", Need::PharmacyMixture, kSecondFloor},
                    LastStep{"PharmacyDropsForHeart", Need::PharmacyDrops, kSecondFloor}),
    testing::PrintToStringParamName());

TEST_P(LastSteps, CureAPatientThatIsLeftWhileItRejoices) {
  const auto& [room, need, home] = GetParam();
  Store::SetInt("FirstTimeInHall", 1);
  RoomPlay play(room, Character::Frog, need);
  HospitalHallLoader::SaveCharacterIn(Character::Frog, HospitalHallLoader::HospitalPlace::Door);
  StepsOf(room)(play);
  // One second is the limit because the cure has to be recorded with the last step. If it came
  // only with the button for the next scene, a child that leaves now would lose it.
  play.WaitFor(
      "the cure", [] { return NeedController::GetNeed(Character::Frog) == Need::None; }, 1);
  // Proves that the room is really left early, before its prize can be tapped.
  EXPECT_FALSE(play.Has("WellDone/Prize/Next"));
  TouchTheHouse(play);

  // It waits in the lift until the child comes to the reception.
  play.WaitForScene(home);
  play.Wait(2);
  // Nothing is paid on this floor yet. The coins come with the result at the reception, so a
  // payment here would make it two in the end.
  EXPECT_EQ(Bank::GetCoins(), 0);
  play.Tap("ZeroFloorButton");
  play.WaitForScene(kGroundFloor);
  play.WaitFor("ResultPanel");
  play.WaitUntilGone("ResultPanel");
  EXPECT_EQ(Bank::GetCoins(), Coins::kForACure);
}

TEST(Cured, BothGoHomeWhoWereLeftWhileTheyRejoiced) {
  Store::SetInt("FirstTimeInHall", 1);
  RoomPlay play("Infection", Character::Frog, Need::Injection);
  HospitalHallLoader::SaveCharacterIn(Character::Frog, HospitalHallLoader::HospitalPlace::Door);
  // Works on whichever room is open, so the same steps serve Infection and later PharmacyPills.
  // The patient is copied into the inner condition, while play is shared by reference.
  const auto leaveOnceCured = [&play](Character patient, const std::string& home) {
    StepsOf(Scene::Active().name())(play);
    play.WaitFor("the cure", [=] { return NeedController::GetNeed(patient) == Need::None; }, 1);
    TouchTheHouse(play);
    play.WaitForScene(home);
    play.Wait(2);
  };
  leaveOnceCured(Character::Frog, kFirstFloor);

  Patient& next = *WhoIsAt(play, "FirstSpot");
  // Whatever this patient came with is replaced by a known need, both in the controller and in the
  // cloud, so that the button tapped below leads to PharmacyPills.
  NeedController::MakeWell(next.character());
  NeedController::SetSpecialNeed(next.character(), Need::PharmacyPills);
  next.cloud->Activate(Need::PharmacyPills);
  // Name and character are copied before the tap, because next refers to a patient in the hall,
  // and the tap leaves that scene.
  const std::string second = next.name();
  const Character its = next.character();
  play.Tap(second + "/Thought/Cloud/Bubble/PlayButton");
  play.WaitForScene("PharmacyPills");
  play.Wait(1);
  leaveOnceCured(its, kSecondFloor);

  play.Tap("ZeroFloorButton");
  play.WaitForScene(kGroundFloor);
  // The one cured last is seen off first. The panel alone doesn't tell whose result it is, so each
  // round also waits until its patient has gone before it looks for another panel.
  for (const std::string& patient : {second, std::string("Frog")}) {
    play.WaitFor("ResultPanel");
    play.WaitUntilGone("ResultPanel");
    play.WaitUntilGone(patient);
  }
  EXPECT_EQ(Bank::GetCoins(), 2 * Coins::kForACure);
}

using Games = testing::TestWithParam<std::string>;
INSTANTIATE_TEST_SUITE_P(Of, Games,
                         testing::Values("BubblesRoom", "PlayroomCollectDoctors", "WashTheFloors",
                                         "InflateAmbulanceTires", "FightingInfection",
                                         "TreatingLungInfections"));

TEST_P(Games, PayAChildThatLeavesBeforeTheGiftComes) {
  RoomPlay play(GetParam());
  StepsOf(GetParam())(play);
  play.Wait(0.2f);
  TouchTheHouse(play);
  // Any other scene will do, as these games don't all belong to the same floor.
  play.WaitFor("the way home", [] { return Scene::Active().name() != GetParam(); });
  EXPECT_EQ(Bank::GetCoins(), Coins::kForAGame);
}

// The system may end a program that it has put away.
TEST_P(Games, PayOnceIfTheProgramIsPutAwayBeforeTheGiftComes) {
  RoomPlay play(GetParam());
  StepsOf(GetParam())(play);
  play.Wait(1);
  // If the gift were there already, the coins below could have come from it, and the test would
  // show nothing about being put away.
  ASSERT_FALSE(play.Has("CoinGift"));
  // Put away and brought back twice: the first time has to pay, and neither the second nor the
  // gift that follows may pay again.
  for (const bool away : {true, false, true, false}) Program::SetPaused(away);
  EXPECT_EQ(Bank::GetCoins(), Coins::kForAGame);
  play.WaitFor("CoinGift");
  play.WaitFor("WellDone/Prize/Next");
  EXPECT_EQ(Bank::GetCoins(), Coins::kForAGame);
}

TEST(Treatment, IsSavedWithItsLastStep) {
  RoomPlay play("HikeGeneral");
  play.Wait(0.1f);
  World::Get().OpenScene("HikeBurn");
  // Loads the progress anew at each call, so it sees what has been saved and not what the room
  // merely remembers. It relies on the first ambulance scene having a spot for HikeBurn, as the
  // result of the search is used unchecked.
  const auto needed = [] {
    const auto progress = Storage::LoadProgress();
    const auto& spots = progress.AmbulanceScenesData.front().Buttons;
    return std::ranges::find(spots, "HikeBurn", &ButtonProblenData::TargetScene)->IsNeedTreatment;
  };
  EXPECT_TRUE(needed());
  for (const std::string& tool : Ambulance::kTreatments.at("HikeBurn")) Ambulance::Use(play, tool);
  play.WaitFor("its end", [&] { return !needed(); }, 3);
  // The save must come before the hearts, so that a child who leaves during them keeps the
  // treatment.
  EXPECT_FALSE(play.Has("Heart1"));
}

}  // namespace
}  // namespace Tavimor::WholeGame
