#pragma once

#include "Game/Scripts/CharacterSelector.h"

namespace Tavimor {

// The lock of a patient's figure in the hall. No room uses it yet.
class CharacterClosetStateController : public Component {
  SCENE(CharacterClosetStateController, Component, characterIdentifier)

 public:
  Ref<CharacterIdentifier> characterIdentifier;
};

// What is stored about a patient's lock: whether the player has opened it, and since when if that
// was for a time only.
class DataManager {
 public:
  static void SetCharacterClosedState(const CharacterClosetStateController& character, int state);
  static int GetCharacterClosedState(const CharacterClosetStateController& character);
  static void SetCharacterState(Character character, int state);
  static void SetDateTime(const CharacterClosetStateController& character, const DateTime& time);
  // The zero date if there is none.
  static DateTime GetDateTime(const CharacterClosetStateController& character);
};

// Stored flags are whole numbers. `Convert` goes both ways: the type of its value says which.
struct BoolConvector {
  static bool Convert(int val) { return val == 1; }
  static int Convert(bool val) { return val ? 1 : 0; }
};

// Lets scene data choose the patient for the next room by name. No room uses it yet.
class CharacterSaver : public Component {
  SCENE(CharacterSaver, Component, SaveCharacter)

 public:
  void SaveCharacter(std::string characterName);
};

}  // namespace Tavimor
