#pragma once

#include "Game/Scripts/GameEnums.h"

namespace Tavimor::HospitalHall {

// Where each patient stands when a floor of the hall loads, and who has been chosen last.
class HospitalHallLoader {
 public:
  enum class HospitalPlace {
    None = 0,       // discharged
    Lift = 1,       // comes by it, or waits there for the ground floor if it is cured
    Door = 2,       // comes back through the door of a room
    Panel = 3,      // waits at the bottom of the screen
    Reception = 4,  // stands there
    TakePaper = 5,  // takes the paper there
  };
  struct CharacterPlaceContainer {
    Character character = Character::None;
    HospitalPlace hospitalPlace = HospitalPlace::Panel;
  };

  static CharacterPlaceContainer LoadCharacterIn(Character character);
  static HospitalPlace PlaceOf(Character character) {
    return LoadCharacterIn(character).hospitalPlace;
  }
  // One at a time is at a door, and one in the lift beside those who are cured: who was there
  // before waits in the panel again.
  static void SetPlace(Character character, HospitalPlace hospitalPlace);
  // The same, and chooses the patient for the next room.
  static void SaveCharacterIn(Character character, HospitalPlace hospitalPlace);
  static Character GetLastCharacter() { return _lastSavedCharacter; }  // that was given a place

  static std::vector<CharacterPlaceContainer> characters;
  static Scenes needCharcterFloor;  // of who has a need

 private:
  static inline Character _lastSavedCharacter = Character::None;
};

}  // namespace Tavimor::HospitalHall
