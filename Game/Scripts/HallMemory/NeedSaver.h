#pragma once

#include "Game/Scripts/NeedController.h"

namespace Tavimor::HospitalHall {

// What a patient was given to do during its present treatment, in order, with repeats.
struct CharacterCompletedCabinets {
  Character character = Character::None;
  std::vector<Need> needs;
};

// The treatment records, which the hall shows when a patient is discharged.
class NeedSaver {
 public:
  static void ChangeNeed(const NeedController::NeedsContainer& obj);  // one more need; not None
  static void TreatPatient(Character character);                      // it is discharged
  static void CleanTreatmentData(Character character);
  static void DevelopmentSave(Character character, std::vector<Need> complNeeds);

  static inline Event<std::optional<CharacterCompletedCabinets>> OnCompleteTreat;  // discharged
  // A further need comes; the record is still without it.
  static inline Event<CharacterCompletedCabinets> OnCompleteCabinet;

 private:
  static CharacterCompletedCabinets* Find(Character character);
  static inline std::vector<CharacterCompletedCabinets> _characterQuestCompletedCabinets;
};

}  // namespace Tavimor::HospitalHall
