#include <gmock/gmock.h>

#include "tests/Game/Ambulance/PlayThrough.h"
#include "tests/Game/HospitalHall/HallPlay.h"
#include "tests/Game/WholeGame/Walk.h"
#include "tests/support/Interruptions.h"

namespace Tavimor::WholeGame {
namespace {

using namespace HospitalHall;
using Names = std::set<std::string>;

// The scenes that no child's touch leads to.
const Names kNotForAChild{
    "SceneList",    // for those who make the game
    "DressDoctor",  // an opening that has no room yet
    "RateMeScene",  // only a phone has a shop to send to
};

// Of the scenes in these folders of Game/Scenes, those that the walk has still to enter and leave.
Names StillToSee(const Walk& walk, const Names& folders) {
  Names scenes;
  for (const std::string& folder : folders) {
    for (const auto& file :
         std::filesystem::recursive_directory_iterator(Resources::SceneRoot() + "/" + folder)) {
      const std::filesystem::path& path = file.path();
      if (path.extension() != ".json" || path.parent_path().filename() == "shared") continue;
      const std::string name = path.stem();
      if (!kNotForAChild.contains(name) && !walk.scenesLeft().contains(name)) scenes.insert(name);
    }
  }
  return scenes;
}

const Names kHospital{"Menu", "Tutorial", "Hall", "Diagnosis", "Treatment", "Pharmacy", "Dentist"};

Ref<Door> DoorToSomethingNew(const Walk& walk) {
  for (const std::string& name : StillToSee(walk, kHospital)) {
    const Scenes scene = EnumFromName<Scenes>(name).value_or(Scenes{});
    if (const auto door = DoorsHospitalHallHolder::GetDoorOf(scene)) return door;
  }
  return nullptr;
}

// With patients who are well. Some doors lead on to one of several rooms, in turn or by chance.
void ThroughTheDoorsOf(Walk& walk, const std::string& floor) {
  for (int visit = 0; visit < 50; ++visit) {
    walk.RideTo(floor);
    const auto door = DoorToSomethingNew(walk);
    if (!door) return;
    walk.SendThrough(walk.TakeFromTheRow(), *door);
    walk.PlayRoomsUntilTheHall();
    walk.Wait(15);  // the patient comes out of its door or goes home, and a gift is paid
  }
}

void TourOfTheHospital(Walk& walk) {
  for (const auto& [floor, thing] : {std::pair(kFirstFloor, "Microscope"),
                                     {kSecondFloor, "MedicineCupboard"},
                                     {kThirdFloor, "Lungs"}}) {
    walk.RideTo(floor);
    walk.OpenGameAt(thing);
    walk.PlayRoomsUntilTheHall();
    ThroughTheDoorsOf(walk, floor);
  }
}

void TourOfTheDentistsToys(Walk& walk) {
  walk.RideTo(kThirdFloor);
  for (const char* toy : {"Suitcase", "LevelCabinet", "ProductSorting", "Sweets", "LaserMicrobes",
                          "XRayPhotos", "MicrobePanel", "SoreGums"}) {
    walk.ScrollTo("DentistToys");
    walk.Enter(Join(toy, "Toy"));
    walk.PlayRoom();
  }
}

void TourOfThePlayrooms(Walk& walk) {
  walk.Enter("PlayroomIcon");  // its sign, from anywhere on the floor
  EXPECT_EQ(NeedController::GetNeed(HospitalHallLoader::GetLastCharacter()), Need::Playroom);
  walk.Enter("Exit");
  walk.Wait(3);
  walk.SendThrough(walk.TakeFromTheRow(), walk.The<Door>("PlayroomDoor"));
  for (const char* entrance :
       {"Colouring", "DressUp", "Skeleton", "Washing", "Sorting", "Cards", "Bubbles"}) {
    walk.Enter(entrance);
    walk.PlayRoom();
  }
  walk.PlayRoomsUntilTheHall();
}

void PlayAtTheGarage(Walk& walk, const std::string& thing) {
  walk.OpenAtTheGarage(thing);
  walk.PlayRoom();
}

void TourOfTheAmbulance(Walk& walk) {
  walk.OpenGameAt("Television");
  for (const char* thing : {"Tyres", "Medicines", "Drive"}) PlayAtTheGarage(walk, thing);
  for (const std::string place : {"Hike", "Beach", "DormitoryArea", "ShoppingMall", "SkiResort"}) {
    Bank::AddCoins(300);  // enough for any of them
    Ambulance::LookAtPlace(walk, place);
    walk.Tap(place);  // buys it
    walk.Wait(2);
    walk.Enter(place);
    for (const auto& [treatment, tools] : Ambulance::kTreatments) {
      if (treatment.starts_with(place)) Ambulance::TreatAtSpot(walk, treatment);
    }
    walk.Wait(1);
    walk.Enter("Back");
  }
  walk.Enter("Home");
}

// From the ground floor, and back into the hall.
struct Tour {
  std::string name;
  Names folders;  // of Game/Scenes: it passes through all of their scenes
  void (*go)(Walk&);
};
void PrintTo(const Tour& tour, std::ostream* out) { *out << tour.name; }

const Tour kTours[] = {{"Hospital", kHospital, TourOfTheHospital},
                       {"DentistLevels", {"DentistLevels"}, TourOfTheDentistsToys},
                       {"Playrooms", {"Playrooms"}, TourOfThePlayrooms},
                       {"Ambulance", {"Ambulance"}, TourOfTheAmbulance}};

using NoDeadEnd = testing::TestWithParam<Tour>;
INSTANTIATE_TEST_SUITE_P(Tours, NoDeadEnd, testing::ValuesIn(kTours),
                         testing::PrintToStringParamName());

TEST_P(NoDeadEnd, EverySceneIsReachedFromTheMainMenuAndLeftAgain) {
  AllowInterruptions();
  Walk walk;
  walk.BeginWithTheTutorial();
  GetParam().go(walk);
  walk.GoToTheMainMenu();
  EXPECT_THAT(StillToSee(walk, GetParam().folders), testing::IsEmpty());
}

TEST(Tours, LeaveOutNoFolderOfScenes) {
  Names folders, toured{"shared"};
  for (const auto& each : std::filesystem::directory_iterator(Resources::SceneRoot())) {
    if (each.path().extension() != ".md") folders.insert(each.path().filename());
  }
  for (const Tour& tour : kTours) toured.insert(tour.folders.begin(), tour.folders.end());
  EXPECT_EQ(folders, toured);
}

}  // namespace
}  // namespace Tavimor::WholeGame
