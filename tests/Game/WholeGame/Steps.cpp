#include "tests/Game/WholeGame/Steps.h"

#include "tests/Game/AllergyTest/Allergy.h"
#include "tests/Game/Ambulance/PlayThrough.h"
#include "tests/Game/CutScene/TutorialPlay.h"
#include "tests/Game/Dentist/DentistSteps.h"
#include "tests/Game/DentistLevels/LevelSteps.h"
#include "tests/Game/EmergencyRoom/Treatments.h"
#include "tests/Game/Garage/Garage.h"
#include "tests/Game/GeneralExamination/Examination.h"
#include "tests/Game/GeneralInspection/Inspection.h"
#include "tests/Game/HospitalHall/HallPlay.h"
#include "tests/Game/Infection/Vaccination.h"
#include "tests/Game/Masseur/MasseurSteps.h"
#include "tests/Game/Microbes/MicrobeSteps.h"
#include "tests/Game/Ophthalmologist/OphthalmologistPlay.h"
#include "tests/Game/Pharmacy/PharmacySteps.h"
#include "tests/Game/Playrooms/Playrooms.h"
#include "tests/Game/StomachProblem/Stomach.h"
#include "tests/Game/TraumotologistCabinet/TraumatologistPlay.h"
#include "tests/Game/XRayCabinet/XRayPlay.h"

namespace Tavimor::WholeGame {

namespace {

const std::vector<unsigned> kDentistsVisits{5, 7, 8, 11};  // a seed for each

template <class Child>
Steps WithThePatient(void (*steps)(Child&, const std::string&)) {
  return [steps](RoomPlay& play) { steps(play, HospitalHall::HallPlay::Chosen()); };
}

void LetTheCarDrive(RoomPlay& play) { play.WaitUntilGone("Car", 60); }

std::vector<Room> Rooms() {
  std::vector<Room> rooms{
      {"HospitalHallCutScene", CutScene::PlayThroughTutorialHall},
      {"HospitalHallFirstFloorCutScene",
       [](RoomPlay& play) { CutScene::PlayThroughTutorialFirstFloor(play); }},
      {"TraumatologCutScene", CutScene::PlayThroughTutorialTraumatologist},
      {"CutSceneEmergencyRoomSplinter", PlayThroughSplinter},

      {"HeightWeightMeasurement", WithThePatient(PlayThroughScale)},
      {"MeasurePressure", PlayThroughPressure, {SqueezePear}},
      {"XrayMRI", WithThePatient(PlayThroughScanner)},
      {"TomographMRI", WithThePatient(PlayThroughScanner)},
      {"GeneralInspectionPhonendoscope", PlayThroughPhonendoscope},
      {"GeneralInspectionTermometer", PlayThroughThermometer},
      {"XRayCabinet", WithThePatient(PlayThroughXRay)},
      {"Traumotologist", WithThePatient(PlayThroughTraumatologist)},
      {"Ophthalmologist", PlayThroughOphthalmologist},
      {"AllergyTest", PlayThroughSample},
      {"FindAllergy", FindAllergens},
      {"CheckHandAllergy", PlayThroughCheckHand},
      {"AllergyTestFinalRecipe", [](RoomPlay&) {}},

      {"EmergencyRoomSplinter", PlayThroughSplinter},
      {"EmergencyRoomAbrasion", PlayThroughAbrasion},
      {"Infection", PlayThroughInfection},
      {"StomachProblemCabinet", PlayThroughStomach, {SortACard, SortACard, SortACard, SortACard}},
      {"HeartProblem", PlayThroughHeartProblem},
      {"Masseur", Masseur::PlayThroughMasseur, {Masseur::MassageTheLegs}},
      {"NewDentistCabinet", Dravellis::DentistCabinet::PlayThroughDentist, {}, kDentistsVisits},
      {"FightingInfection", Microbes::PlayThroughFightingInfection},
      {"TreatingLungInfections", Microbes::PlayThroughTreatingLungInfections},

      {"PharmacyPills", PlayThroughPharmacyPills, {CatchTablets}, {1, 3}},
      {"PharmacyMixture", PlayThroughPharmacyMixture, {}, {1, 3}},
      {"PharmacyOintment", PlayThroughPharmacyOintment},
      {"PharmacyDropsForHeart", PlayThroughPharmacyDropsForHeart},
      {"FillPharmacyShelves", PlayThroughFillPharmacyShelves},

      {"DentistLevelCabinet", Dravellis::DentistCabinet::PlayThroughDentist, {}, kDentistsVisits},
      {"DentistSuitcase", DentistLevels::PlayThroughSuitcase},
      {"DentistProductSorting",
       DentistLevels::PlayThroughProductSorting,
       {DentistLevels::CatchTheFood}},
      {"DentistSweets", DentistLevels::PlayThroughSweets},
      {"DentistLaserMicrobes", DentistLevels::PlayThroughLaserMicrobes},
      {"DentistXRayPhotos",
       DentistLevels::PlayThroughXRayPhotos,
       {DentistLevels::PlayThroughXRayPhotos}},
      {"DentistMicrobePanel", DentistLevels::PlayThroughMicrobePanel},
      {"DentistSoreGums", DentistLevels::PlayThroughSoreGums},

      {"PlayroomGeneral", Playrooms::GoBackToTheHall, {Playrooms::GoBackToTheHall}},
      {"PlayroomColoringBook", Playrooms::PaintThePicture},
      {"PlayroomCollectDoctors", Playrooms::TakeThePhoto, {Playrooms::TakeThePhoto}},
      {"PlayroomAssembleSkeletonModel", Playrooms::AssembleTheSkeleton},
      {"WashTheFloors",
       Playrooms::WashTheFloor,
       {Playrooms::WipeTheBlots, Playrooms::MopThePrints}},
      {"GarbageSorting", Playrooms::SortTheGarbage},
      {"CardsByColor", Playrooms::FileTheCards},
      {"BubblesRoom", Playrooms::BlowBubbles},

      {"InflateAmbulanceTires", Garage::InflateTheTyre, {Garage::MoveTheBolts}},
      {"FillAmbulanceMedications", Garage::FillTheShelves, {Garage::PutAwayTheMedicines}},
      {"AmbulanceRoad", LetTheCarDrive, {LetTheCarDrive}},
  };
  for (const auto& [treatment, tools] : Ambulance::kTreatments) {
    rooms.push_back({treatment, Ambulance::PlayThroughTreatment});
  }
  return rooms;
}

}  // namespace

std::optional<Room> Room::Of(const std::string& scene) {
  for (const Room& room : Rooms()) {
    if (room.scene == scene) return room;
  }
  return std::nullopt;
}

Steps StepsOf(const std::string& scene) {
  if (const auto room = Room::Of(scene)) return room->steps;
  throw std::runtime_error("no steps are known for " + scene);
}

bool IsOver(const Player& play, const std::string& scene) {
  return Scene::Active().name() != scene || play.Has("WellDone/Prize/Next");
}

// --- Visit ---

std::vector<Visit> Visit::All() {
  std::vector<Visit> visits;
  for (const Room& room : Rooms()) {
    for (const unsigned seed : room.seeds) {
      for (const bool wide : {true, false}) visits.push_back({room, seed, wide});
    }
  }
  return visits;
}

Character Visit::Prepare() const {
  const unsigned chance = seed + NumberFromEnvironment("HANDS_SEED", 0);
  Screen::SetSize(wide ? 1024 : 768, 576);
  Random::Seed(chance);
  if (room.scene.find("CutScene") != std::string::npos) return Character::Mirtel;
  return AnyPatient(2 * chance + wide + room.scene.size());
}

void PrintTo(const Visit& visit, std::ostream* out) {
  *out << visit.room.scene << (visit.wide ? "Wide" : "Narrow") << visit.seed;
}

}  // namespace Tavimor::WholeGame
