#pragma once

#include "tests/Game/AllergyTest/Allergy.h"
#include "tests/Game/Ambulance/PlayThrough.h"
#include "tests/Game/Dentist/DentistSteps.h"
#include "tests/Game/DentistLevels/LevelSteps.h"
#include "tests/Game/EmergencyRoom/Treatments.h"
#include "tests/Game/Garage/Garage.h"
#include "tests/Game/GeneralExamination/Examination.h"
#include "tests/Game/GeneralInspection/Inspection.h"
#include "tests/Game/Infection/Vaccination.h"
#include "tests/Game/Masseur/MasseurSteps.h"
#include "tests/Game/Microbes/MicrobeSteps.h"
#include "tests/Game/Ophthalmologist/OphthalmologistPlay.h"
#include "tests/Game/Pharmacy/PharmacySteps.h"
#include "tests/Game/Playrooms/Playrooms.h"
#include "tests/Game/StomachProblem/Stomach.h"
#include "tests/Game/TraumotologistCabinet/TraumatologistPlay.h"
#include "tests/Game/WholeGame/Walk.h"
#include "tests/Game/XRayCabinet/XRayPlay.h"

namespace Tavimor::WholeGame {

using Steps = std::function<void(Walk&)>;

inline Steps WithThePatient(void (*steps)(Play&, const std::string&)) {
  return [steps](Walk& walk) { steps(walk, walk.Chosen()); };
}

// What a child does in a room, until that leads on by itself or by its final panel.
inline Steps StepsOf(const std::string& room) {
  static const std::map<std::string, Steps> rooms{
      {"HeightWeightMeasurement", WithThePatient(PlayThroughScale)},
      {"MeasurePressure", PlayThroughPressure},
      {"XrayMRI", WithThePatient(PlayThroughScanner)},
      {"TomographMRI", WithThePatient(PlayThroughScanner)},
      {"GeneralInspectionPhonendoscope", PlayThroughPhonendoscope},
      {"GeneralInspectionTermometer", PlayThroughThermometer},
      {"XRayCabinet", WithThePatient(PlayThroughXRay)},
      {"Traumotologist", WithThePatient(PlayThroughTraumatologist)},
      {"Ophthalmologist", PlayThroughOphthalmologist},
      {"AllergyTest", PlayThroughAllergyTest},
      {"AllergyTestFinalRecipe", [](Walk&) {}},

      {"EmergencyRoomSplinter", PlayThroughSplinter},
      {"EmergencyRoomAbrasion", PlayThroughAbrasion},
      {"Infection", PlayThroughInfection},
      {"StomachProblemCabinet", PlayThroughStomach},
      {"HeartProblem", PlayThroughHeartProblem},
      {"Masseur", Masseur::PlayThroughMasseur},
      {"NewDentistCabinet", Dravellis::DentistCabinet::PlayThroughDentist},
      {"FightingInfection", Microbes::PlayThroughFightingInfection},
      {"TreatingLungInfections", Microbes::PlayThroughTreatingLungInfections},

      {"PharmacyPills", PlayThroughPharmacyPills},
      {"PharmacyMixture", PlayThroughPharmacyMixture},
      {"PharmacyOintment", PlayThroughPharmacyOintment},
      {"PharmacyDropsForHeart", PlayThroughPharmacyDropsForHeart},
      {"FillPharmacyShelves", PlayThroughFillPharmacyShelves},

      {"DentistLevelCabinet", Dravellis::DentistCabinet::PlayThroughDentist},
      {"DentistSuitcase", DentistLevels::PlayThroughSuitcase},
      {"DentistProductSorting", DentistLevels::PlayThroughProductSorting},
      {"DentistSweets", DentistLevels::PlayThroughSweets},
      {"DentistLaserMicrobes", DentistLevels::PlayThroughLaserMicrobes},
      {"DentistXRayPhotos", DentistLevels::PlayThroughXRayPhotos},
      {"DentistMicrobePanel", DentistLevels::PlayThroughMicrobePanel},
      {"DentistSoreGums", DentistLevels::PlayThroughSoreGums},

      {"PlayroomGeneral", [](Walk& walk) { walk.Tap("Exit"); }},
      {"PlayroomColoringBook", Playrooms::PaintThePicture},
      {"PlayroomCollectDoctors", Playrooms::TakeThePhoto},
      {"PlayroomAssembleSkeletonModel", Playrooms::AssembleTheSkeleton},
      {"WashTheFloors", Playrooms::WashTheFloor},
      {"GarbageSorting", Playrooms::SortTheGarbage},
      {"CardsByColor", Playrooms::FileTheCards},
      {"BubblesRoom", Playrooms::BlowBubbles},

      {"InflateAmbulanceTires", Garage::InflateTheTyre},
      {"FillAmbulanceMedications", Garage::FillTheShelves},
      {"AmbulanceRoad", [](Walk& walk) { walk.WaitUntilGone("Car", 60); }},
  };
  if (Ambulance::kTreatments.contains(room)) return Ambulance::PlayThroughTreatment;
  if (!rooms.contains(room)) throw std::runtime_error("no steps are known for " + room);
  return rooms.at(room);
}

}  // namespace Tavimor::WholeGame
