#pragma once

#include <deque>

#include "Game/Scripts/GameEnums.h"

namespace Tavimor {

// The room for each need. Random needs are drawn by row.
class NeedsToScene {
 public:
  struct Way {
    RECORD(Way, need, scene)
    Need need = Need::None;
    Scenes scene{};
  };
  static const std::vector<Way> needNScene;
  static Scenes GetScene(Need need);
};

// Who is ill, and with what. Patients fall ill in the hall; a room ends its treatment with
// CureAPatient, or chains the next one with SetNeed. All of it lasts as long as the program runs.
class NeedController {
 public:
  struct NeedsContainer {
    Character characterCurr = Character::None;
    Need needCurr = Need::None;
  };
  struct FloorNeedsContainer {
    Scenes _floor{};
    std::vector<Need> _needs;  // whose doors stand on that floor
  };

  // --- Who has what ---

  static Need GetNeed(Character character);
  static Need GetCurrentPatientNeed();  // of the first patient in the table that is ill
  static int GetCountOfIllPatients();
  static const std::vector<NeedsContainer>& needsContainers() { return _needsContainers; }
  static const std::vector<FloorNeedsContainer> floorNeedsContainers;  // the ground floor has none

  // --- Falling ill ---
  //
  // Each floor begins by making all well that come from nowhere, and then calls some anew. So who
  // falls ill while another is in a room never shows it.

  // The need that comes next at the start of a game; they come round in turn.
  static Need GetNextStartNeed();
  static Need GenerateNeed(Character character);        // the next start need, unless it has one
  static Need GenerateRandomNeed(Character character);  // any need, in place of the one it has
  static void SetSpecialNeed(Character character, Need need);  // unless it has one
  // Somebody who is well and open to the player falls ill, but not who was cured last, or not that
  // one. None if there is nobody.
  static Need GenerateForRandom() { return GenerateForRandomExeptOne(_lastTreatCharacter); }
  static Need GenerateForRandomExeptOne(Character removedCharacter);
  static void ClearAllNeed(Character keep);   // all others are well; with None, everyone
  static void MakeWell(Character character);  // and its treatment is forgotten

  // --- For rooms ---

  // The room has treated `satisfiedNeed` and sends the patient on for the next one.
  static void SetNeed(Character character, Need satisfiedNeed, Need nextNeed);
  static inline Event<Need> OnNeedWasSet;    // the next need, which the patient has now
  static inline Event<Need> OnNeedWasntSet;  // the next need, but the patient had come for another

  // The room's treatment ends here. True if the patient needed it: it is well then and comes back
  // to the hall in the lift, and somebody else falls ill.
  static bool CureAPatient(Character character, Need satisfiedNeed);

  // --- For the pharmacy ---

  static void SavePharmacyPatient(Character character);  // it is sent there
  // Of the patient's need, and remembers it; any pharmacy for one who needs none.
  static Scenes GetPharmacyScene(Character character);
  // Cures who was sent there, if it still needs the medicine.
  static bool CureAPatientAfterPharmacy();
  static Character pharmacyPatient() { return _lastPharmacyPatient; }
  static const std::vector<Need>& pharmacyNeeds() { return _pharmacNeeds; }
  static inline Recipe recipe = Recipe::None;  // that the hall has still to show

  // --- Who came back to the hall ---

  static Character lastTreatCharacter() { return _lastTreatCharacter; }  // cured
  static Character GetTreatCharacter() { return _lastTreatCharacter; }
  static void ClearTreatCharacter();
  static bool IsCured(Character character);    // and has not gone home yet
  static size_t CuresBefore(Character cured);  // how many go home before it
  // However far home it has come: it is paid, gets no medicine any more, and waits in the row
  // again.
  static void ForgetCure();
  static void PayForCure();  // once for each cure
  // It goes on waiting in the lift, with its medicine, while the child treats another; and goes
  // home when the child comes to the ground floor without one.
  static void PutOffCure();
  static void TakeUpCure();
  static inline Character lastTreatCharacterNotCleaningFromMemory = Character::None;
  static void CuredOutdoors(Character character);
  static bool HasJustCured(Character character);  // it is another one's turn to be ill
  // From a room that it had not needed.
  static Character lastTreatCharacterWithoutNeed() { return _lastTreatCharacterWithoutNeed; }
  static int ClearLastPatientWithoutNeed();  // the coins that are still owed for its visit

  // Keeps the number of ill patients near the wanted one.
  static void CheckCountOfSettedNeeds();

 private:
  static NeedsContainer* Find(Character character);
  static void Cured(Character character, Need need);
  static void HasVisited(Character character);  // a room that it did not need
  static int& PatientsWithNeeds();
  static void FillStartNeedsQueue();
  static const Program::RunOnLoad kStart;

  struct Cure {
    Character patient = Character::None;
    Recipe medicine = Recipe::None;  // while it is put off
  };

  static std::vector<NeedsContainer> _needsContainers;
  static const std::vector<Need> _pharmacNeeds;
  static inline std::deque<Need> _startNeedsQueue;
  static inline std::vector<Cure> _cures;                         // the last one goes home first
  static inline Character _lastTreatCharacter = Character::None;  // its patient, unless put off
  static inline std::vector<Character> _curedOutdoors;  // since the last cure in the hospital
  static inline Character _lastTreatCharacterWithoutNeed = Character::None;
  static inline Character _lastPharmacyPatient = Character::None;
  static inline Need _lastPharmacyNeed = Need::None;
};

}  // namespace Tavimor
