#pragma once

// The game's vocabulary. The numbers stay as they are; the names of patients are stored.

namespace JXT {
enum class Scenes;  // Scenes.h lists them; who only hands one on does without. None is `Scenes{}`.
}
// Scene data and logs take their names from that list: SceneLoader.cpp reads it for all.
extern template const std::vector<engine::EnumNames::Name>& engine::EnumValues<JXT::Scenes>();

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

}  // namespace Tavimor
