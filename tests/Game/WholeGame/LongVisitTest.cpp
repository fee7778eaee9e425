/*
 * Plays long stretches of the game in one go. FirstRun cures one patient for each need, visits the
 * playroom, buys a place and treats someone there; a second Walk then has to find the tutorial
 * done, the coins kept and the place open. The two runs share only what is saved, so the expected
 * balance passes between them in a note file. The last test watches a busy room for ten minutes to
 * see whether its objects pile up.
 */
#include "tests/Game/Ambulance/PlayThrough.h"
#include "tests/Game/HospitalHall/HallPlay.h"
#include "tests/Game/WholeGame/Walk.h"
#include "tests/support/OwnProcess.h"

namespace Tavimor::WholeGame {
namespace {

using namespace HospitalHall;

constexpr int kForAPlace = 25;  // coins

// Who waits on the ground floor with one of these needs. Others wait each time one comes in.
Character FindPatient(Walk& walk, const std::set<Need>& needs) {
  for (int time = 0; time < 200; ++time) {
    for (const auto& [patient, need] : NeedController::needsContainers()) {
      // The controller may hold needs of patients who can't be seen here, so a cloud in the scene
      // is required as well.
      if (needs.contains(need) && walk.Has(EnumName(patient) + "/Thought/Cloud")) return patient;
    }
    walk.GoToTheMainMenu();
    walk.PressPlay();
  }
  throw std::runtime_error("nobody comes with the need " + EnumName(*needs.begin()));
}

void BringToTheRoom(Walk& walk, const std::string& name, Need need) {
  for (const auto& [floor, needs] : NeedController::floorNeedsContainers) {
    // A need that is listed for no floor skips the lift, and the patient is sent through a door
    // where it stands.
    if (!std::ranges::count(needs, need)) continue;
    walk.CarryTo(name, "Cabin");
    walk.RideTo(EnumName(floor));
  }
  const Scenes room = NeedsToScene::GetScene(need);
  const auto door = DoorsHospitalHallHolder::GetDoorOf(room);
  ASSERT_TRUE(door);
  walk.SendThrough(name, *door);
  ASSERT_EQ(walk.Here(), EnumName(room));
}

// The result, the medicine if there is one, the way out, and the next patient's way in.
void SeeOff(Walk& walk, const std::string& name) {
  // Both are read before the result shows, so that the check at the end compares with the balance
  // from before the payment.
  const int coins = Bank::GetCoins();
  const Recipe recipe = NeedController::recipe;
  walk.WaitFor("ResultPanel");
  EXPECT_EQ(walk.PlaceOf(name), walk.PlaceOf("AtTheDesk"));
  walk.WaitUntilGone("ResultPanel");
  if (recipe != Recipe::None) {
    walk.TapWhenShown(EnumName(recipe) + "Medicine");
  }
  walk.WaitUntilGone(name);
  walk.WaitFor("the next patient", [] {
    return std::ranges::none_of(
        CharacterHolder::s_instance->All<PatientInputManager>(),
        [](const auto& patient) { return patient->live() && patient->isBusy; });
  });
  // Checked only after the medicine and the next arrival, so it also shows that neither of them
  // changes the coins.
  EXPECT_EQ(Bank::GetCoins(), coins + Coins::kForACure);
}

void Cure(Walk& walk, Character patient, Need need) {
  const std::string name = EnumName(patient);
  SCOPED_TRACE(Join(name, " with the need ", EnumName(need)));
  // A failed ASSERT only leaves the helper it stands in. Without this check the rooms would be
  // played with a patient who never got there.
  ASSERT_NO_FATAL_FAILURE(BringToTheRoom(walk, name, need));
  walk.PlayRoomsUntilTheHall();
  ASSERT_EQ(walk.Here(), kGroundFloor);
  ASSERT_EQ(NeedController::GetNeed(patient), Need::None);
  SeeOff(walk, name);
}

// Who comes to play is not ill, and stays.
void VisitThePlayroom(Walk& walk) {
  const int coins = Bank::GetCoins();
  BringToTheRoom(walk, EnumName(FindPatient(walk, {Need::Playroom})), Need::Playroom);
  walk.Enter("Skeleton");
  walk.PlayRoomsUntilTheHall();
  EXPECT_GT(Bank::GetCoins(), coins);
}

void TreatOnAHike(Walk& walk, const std::string& treatment) {
  walk.Enter("Hike");
  ASSERT_EQ(walk.Here(), "HikeGeneral");
  Ambulance::TreatAtSpot(walk, treatment);
}

std::string NoteOfTheCoins() { return Folders::Cache() + "/coins-of-the-first-run"; }

void FirstRun() {
  Walk walk;
  walk.BeginWithTheTutorial();

  std::set<Need> needs;
  for (const auto& [need, room] : NeedsToScene::needNScene) needs.insert(need);
  // The playroom cures nobody, so Cure would fail on it; it gets its own visit below.
  needs.erase(Need::Playroom);
  while (!needs.empty()) {
    // Takes whoever comes with any need still open. Each cure removes one need from the set, so
    // patients with a need already cured are passed over.
    const Character patient = FindPatient(walk, needs);
    const Need need = NeedController::GetNeed(patient);
    ASSERT_NO_FATAL_FAILURE(Cure(walk, patient, need));
    needs.erase(need);
  }
  VisitThePlayroom(walk);

  const int earned = Bank::GetCoins();
  walk.OpenGameAt("Television");
  Ambulance::LookAtPlace(walk, "Hike");
  walk.Tap("Hike");
  walk.Wait(2);
  EXPECT_EQ(Bank::GetCoins(), earned - kForAPlace);
  TreatOnAHike(walk, "HikeBurn");
  // Written last, so the note includes what the treatment may have earned.
  WriteFile(NoteOfTheCoins(), Join(Bank::GetCoins()));
}

TEST(LongVisit, CuresEveryNeedBuysAPlaceAndGoesOnAfterARestart) {
  ASSERT_TRUE(RunAndQuit(FirstRun));

  Walk walk;
  walk.PressPlay();
  ASSERT_EQ(walk.Here(), kGroundFloor) << "the tutorial comes only once";
  const std::string coins = ReadFile(NoteOfTheCoins()).value();
  EXPECT_EQ(walk.TextOf("Balance"), coins);

  walk.OpenGameAt("Television");
  Ambulance::LookAtPlace(walk, "Hike");
  EXPECT_EQ(walk.TextOf("Balance"), coins);
  // Another spot than in the first run, where the burn was already treated.
  TreatOnAHike(walk, "HikeScratch");  // the first tap leads in: the place is still open
}

// Germs and hearts come every 1.5 seconds, and go; as long as none is caught, that never ends.
TEST(LongVisit, ABusyRoomDoesNotFillUp) {
  // Inactive objects count too, so things that are hidden but never destroyed are noticed.
  const auto things = [] { return std::ssize(FindAllInScenes<Transform>(Inactive::Include)); };
  Play play("FightingInfection");
  play.Press(Vec2(0, -4.8f));
  play.Wait(60);
  const auto before = things();
  play.Wait(9 * 60);
  // Nine minutes bring about 360 arrivals at one every 1.5 seconds, so the margin of 50 is passed
  // even if only one in seven stays behind.
  EXPECT_LT(things(), before + 50);
}

}  // namespace
}  // namespace Tavimor::WholeGame
