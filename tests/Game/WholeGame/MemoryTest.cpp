// On the way between two rooms nothing changes that the child did not change.

#include "Game/Scripts/Coins.h"
#include "Game/Scripts/HospitalHall/Camera/CameraContoller.h"
#include "Game/Scripts/HospitalHall/Discharge/UIResultTreatmentPunel.h"
#include "Game/Scripts/HospitalHall/Floor/TransitionMinigame.h"
#include "Game/Scripts/HospitalHall/Lift/LiftButtons.h"
#include "Game/Scripts/HospitalHall/Panel/ShowPanelButton.h"
#include "tests/Game/HospitalHall/HallPlay.h"
#include "tests/Game/WholeGame/Wanderer.h"

namespace Tavimor::WholeGame {
namespace {

using namespace HospitalHall;

const std::set<std::string> kRoomsThatCure{
    "TomographMRI",  "Ophthalmologist", "Infection",        "NewDentistCabinet",
    "PharmacyPills", "PharmacyMixture", "PharmacyOintment", "PharmacyDropsForHeart"};
const std::map<std::string, std::string> kMedicines{{"PillMedicine", "PharmacyPills"},
                                                    {"MixtureMedicine", "PharmacyMixture"},
                                                    {"OintmentMedicine", "PharmacyOintment"},
                                                    {"DropsMedicine", "PharmacyDropsForHeart"}};

// Looks at the hall as a parent does, each time that it comes back.
class Parent : public Wanderer {
 public:
  Parent() : Wanderer(0.5f) {
    Bank::CoinsAmountChanged += {&_purse, [this] {
                                   const int before = std::exchange(_coins, Bank::GetCoins());
                                   _paid += _coins - before == Coins::kForACure;
                                 }};
  }

  void LookAround() {
    const std::string way = outing().Told() + " > " + Here();
    Log(way);
    SCOPED_TRACE(way);
    EverybodyIsThere();
    EverythingAnswers();
    if (outing().isLeftEarly) ThisIsWhereTheRoomBelongs();
    if (outing().patient != Character::None) LookAtCompanion();
    const Character cured = NeedController::lastTreatCharacter();
    if (cured != Character::None && Here() == kGroundFloor && Random::Value() < 0.7f) SeeOff(cured);
    EveryCureIsPaidOnce();
    std::erase_if(_seen, [](const auto& each) {
      return NeedController::GetNeed(each.first) == Need::None &&
             !NeedController::IsCured(each.first);
    });
  }

 private:
  void EverybodyIsThere() const {
    const auto patients = CharacterHolder::s_instance->All<Patient>();
    EXPECT_EQ(patients.size(), 22u);
    const CameraContoller& camera = *CameraContoller::s_instance;
    for (const auto& patient : patients) {
      EXPECT_TRUE(patient->live()) << patient->name() << " is missing";
      const PatientPosition place = patient->patientState().patientPlace();
      if (Patient::WaitsInLift(patient->character())) {
        EXPECT_EQ(place, PatientPosition::InLift)
            << patient->name() << " does not wait in the lift";
      }
      if (place != PatientPosition::OnFloor) continue;
      const float x = patient->transform().position().x;
      EXPECT_TRUE(x > camera.leftBorder() && x < camera.rightBorder())
          << patient->name() << " stands out of reach at " << x;
    }
  }

  // Once all who were cured have gone home.
  void EveryCureIsPaidOnce() {
    for (const auto& patient : NeedController::needsContainers()) {
      if (NeedController::IsCured(patient.characterCurr)) return;
    }
    EXPECT_EQ(std::exchange(_paid, 0), std::exchange(_cures, 0)) << "cures are paid once";
  }

  void EverythingAnswers() {
    for (const auto& door : DoorsHospitalHallHolder::doorsOnTheFloor()) {
      // The doctor or the nurse may be passing through it.
      WaitFor(door->name() + " to answer", [&] { return door->isInteractive(); });
    }
    for (const auto& button : FindAllInScenes<LiftFloorButton>()) {
      EXPECT_TRUE(button->isInteractive) << button->name();
    }
    WaitFor("the row's button to answer",
            [this] { return The<ShowPanelButton>("RowButton").isInteractive; });
    if (Here() == kGroundFloor && NeedController::lastTreatCharacter() == Character::None) {
      EXPECT_TRUE(The<TransitionToAmbulance>("Television").isInteractive);
    }
  }

  void LookAtCompanion() {
    const Outing& went = outing();
    const std::string name = EnumName(went.patient);
    const Need need = NeedController::GetNeed(went.patient);
    EXPECT_EQ(need, NeedAfter(went)) << name;
    _seen[went.patient].insert(went.rooms.begin(), went.rooms.end());

    if (went.need != Need::None && need == Need::None && went.lastNeed == Need::None) {
      ++_cures;
      return;
    }
    EXPECT_EQ(The<Patient>(name).cloud->need(), need) << name << " thinks of another room";
    if (went.isLeftEarly) {
      const Ref<Door> door = DoorTo(went.rooms.back());
      EXPECT_TRUE(door && std::abs(PlaceOf(name).x - PlaceOf(door->name()).x) < 1)
          << name << " has not come out of the room's door";
    }
  }

  static Ref<Door> DoorTo(const std::string& room) {
    return DoorsHospitalHallHolder::GetDoorOf(EnumFromName<Scenes>(room).value_or(Scenes{}));
  }

  // After the house has been touched.
  void ThisIsWhereTheRoomBelongs() const {
    const Outing& went = outing();
    const std::string& room = went.rooms.back();
    if (room == "InflateAmbulanceTires") {
      EXPECT_EQ(Here(), kGroundFloor);
    } else if (went.patient != Character::None) {
      EXPECT_TRUE(DoorTo(room)) << "this is not where it belongs";
    } else {
      EXPECT_EQ(Here(), went.from);
      EXPECT_FALSE(went.LeadThrough("GeneralAmbulance")) << "the map is passed over";
    }
  }

  static Need NeedAfter(const Outing& went) {
    if (went.rooms.empty()) return went.need;
    // A room that it did not need changes nothing.
    if (went.rooms.front() != EnumName(NeedsToScene::GetScene(went.need))) return went.need;
    if (went.isDone && kRoomsThatCure.contains(went.rooms.back())) return Need::None;
    return went.lastNeed;
  }

  // The result, the medicine if there is one, the way out, and the next patient's way in.
  void SeeOff(Character patient) {
    const std::string name = EnumName(patient);
    const std::set<std::string>& seen = _seen[patient];
    const int paid = _paid;
    WaitFor("ResultPanel");
    WaitFor("the coins", [&] { return _paid > paid || !Has("ResultPanel"); });
    for (const auto& line : FindAllInScenes<TreatmentImage>()) {
      EXPECT_TRUE(std::ranges::any_of(
          line->_needImage,
          [&](Need need) { return seen.contains(EnumName(NeedsToScene::GetScene(need))); }))
          << name << " was never in the room of " << line->name();
    }
    WaitUntilGone("ResultPanel");
    WaitFor(name + " to go or to get its medicine", [&] {
      for (const auto& [medicine, pharmacy] : kMedicines) {
        if (!Has(medicine) || !Has("Hand")) continue;
        EXPECT_TRUE(seen.contains(pharmacy)) << name << " is handed another's " << medicine;
        Wait(3);
        Tap(medicine);
        WaitUntilGone(name);
      }
      return !Has(name);
    });
    Wait(7);
  }

  Object _purse;
  int _coins = Bank::GetCoins();
  int _cures = 0, _paid = 0;                         // since all was paid
  std::map<Character, std::set<std::string>> _seen;  // rooms, since it fell ill
};

using Memory = testing::TestWithParam<int>;
INSTANTIATE_TEST_SUITE_P(Seeds, Memory, testing::Range(1, 5));

// HANDS_SEED in the environment brings another chance, TRIPS more of them.
TEST_P(Memory, OfTheHospitalIsRight) {
  Random::Seed(GetParam() + NumberFromEnvironment("HANDS_SEED", 0));
  Parent child;
  for (int trip = 0; trip < NumberFromEnvironment("TRIPS", 20); ++trip) {
    child.GoOut();
    child.LookAround();
  }
}

}  // namespace
}  // namespace Tavimor::WholeGame
