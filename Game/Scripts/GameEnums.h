#pragma once

// The game's vocabulary. The numbers stay as they are; the names of patients are stored.

namespace JXT {

// Every scene of the game under the name of its file; NewAdsDemo and GeneralInspection have none.
enum class Scenes {
  None = 0,
  MainMenu = 1,
  RateMeScene = 2,
  NewAdsDemo = 4,
  XRayCabinet = 5,
  Infection = 6,
  EmergencyRoomSplinter = 7,
  EmergencyRoomAbrasion = 8,
  PharmacyMixture = 9,
  PharmacyOintment = 10,
  BubblesRoom = 11,
  FillAmbulanceMedications = 12,
  FillPharmacyShelves = 13,
  GarbageSorting = 14,
  PharmacyDropsForHeart = 15,
  PlayroomAssembleSkeletonModel = 16,
  PlayroomCollectDoctors = 17,
  StomachProblemCabinet = 18,
  Traumotologist = 19,
  WashTheFloors = 20,
  HeartProblem = 21,
  GeneralInspection = 22,
  GeneralInspectionPhonendoscope = 23,
  GeneralInspectionTermometer = 24,
  CardsByColor = 25,
  InflateAmbulanceTires = 26,
  PharmacyPills = 27,
  PlayroomGeneral = 28,
  PlayroomColoringBook = 29,
  HospitalHallZeroFloor = 30,
  SceneList = 31,
  Masseur = 32,
  HospitalHallFirstFloor = 33,
  HospitalHallSecondFloor = 34,
  HospitalHallThirdFloor = 35,
  HikeInjury = 36,
  HikeBurn = 37,
  HikeGeneral = 38,
  HikeScratch = 39,
  HikeMosquitoBite = 40,
  DormitoryAreaGeneral = 41,
  DormitoryAreaAbrasion = 42,
  DormitoryAreaBurn = 43,
  DormitoryAreaPinchedFinger = 44,
  DormitoryAreaScratch = 45,
  DormitoryAreaSplinter = 46,
  ShoppingMallDizziness = 47,
  ShoppingMallGeneral = 48,
  ShoppingMallInjury = 49,
  ShoppingMallPoisoning = 50,
  ShoppingMallTemperature = 51,
  BeachGeneral = 52,
  BeachOverheat = 53,
  BeachPoisoning = 54,
  BeachSteppedShell = 55,
  BeachStungJellyfish = 56,
  SkiResortGeneral = 57,
  SkiResortCaughtCold = 58,
  SkiResortInjury = 59,
  SkiResortDizzy = 60,
  SkiResortElevatedTemperature = 61,
  GeneralAmbulance = 62,
  HospitalHallCutScene = 63,
  StreetCutScene = 64,
  HospitalHallFirstFloorCutScene = 65,
  TraumatologCutScene = 66,
  CutSceneEmergencyRoomSplinter = 67,
  NewDentistCabinet = 68,
  Ophthalmologist = 69,
  FightingInfection = 70,
  TreatingLungInfections = 71,
  AllergyTest = 72,
  FindAllergy = 73,
  CheckHandAllergy = 74,
  AllergyTestFinalRecipe = 75,
  MeasurePressure = 76,
  HeightWeightMeasurement = 77,
  XrayMRI = 78,
  TomographMRI = 79,
};

}  // namespace JXT

namespace Tavimor {

using JXT::Scenes;

// The patients: cats, other animals, and a family of seven dolls.
enum class Character {
  None = 0,
  Pimsy = 1,
  Mirtel = 2,
  Okrun = 3,
  Quillo = 4,
  Ronna = 5,
  Suvik = 6,
  Pelko = 7,
  Cat = 8,
  Frog = 9,
  Koala = 10,
  Leopard = 11,
  Dog1 = 12,
  Panda = 13,
  Dog2 = 14,
  Lion = 15,
  Mouse = 16,
  Lumetta_1 = 17,
  Lumetta_2 = 18,
  Lumetta_3 = 19,
  Lumetta_4 = 20,
  Lumetta_5 = 21,
  Lumetta_6 = 22,
  Lumetta_7 = 23,
};

// The treatment that a patient is waiting for.
enum class Need {
  None = 0,
  Phonedo = 1,  // listening with the phonendoscope
  Thermometer = 2,
  Playroom = 3,
  PharmacyDrops = 4,  // for the heart
  XRay = 5,
  Traumatolog = 6,
  Injection = 7,  // infections and vaccinations
  HeartProblem = 8,
  Stomach = 9,
  Masseur = 10,
  PharmacyMixture = 11,
  PharmacyOintment = 12,
  PharmacyPills = 13,
  Dentist = 14,
  Ophthalmologist = 15,
  AllergyTest = 16,
  GeneralExamination = 17,  // height and weight
};

// Where a room hands its patient on to.
enum class Recipe {
  None = 0,
  Pill = 1,
  Mixture = 2,
  Drops = 3,
  Ointment = 4,
  Traumatolog = 5,
  Masseur = 6,
};

// The room for each need. Random needs are drawn by row.
class NeedsToScene {
 public:
  static constexpr std::pair<Need, Scenes> needNScene[] = {
      {Need::HeartProblem, Scenes::HeartProblem},
      {Need::Injection, Scenes::Infection},
      {Need::Masseur, Scenes::Masseur},
      {Need::PharmacyDrops, Scenes::PharmacyDropsForHeart},
      {Need::PharmacyMixture, Scenes::PharmacyMixture},
      {Need::PharmacyOintment, Scenes::PharmacyOintment},
      {Need::PharmacyPills, Scenes::PharmacyPills},
      {Need::Phonedo, Scenes::GeneralInspectionPhonendoscope},
      {Need::Playroom, Scenes::PlayroomGeneral},
      {Need::Stomach, Scenes::StomachProblemCabinet},
      {Need::Thermometer, Scenes::GeneralInspectionTermometer},
      {Need::Traumatolog, Scenes::Traumotologist},
      {Need::XRay, Scenes::XRayCabinet},
      {Need::Dentist, Scenes::NewDentistCabinet},
      {Need::Ophthalmologist, Scenes::Ophthalmologist},
      {Need::AllergyTest, Scenes::AllergyTest},
      {Need::GeneralExamination, Scenes::HeightWeightMeasurement},
  };

  static constexpr Scenes GetScene(Need need) {
    for (const auto& [each, scene] : needNScene) {
      if (each == need) return scene;
    }
    return Scenes::None;
  }
};

}  // namespace Tavimor
