#pragma once

#include "Game/Scripts/GameEnums.h"

namespace Tavimor {

enum class CharacterState { None = 0, Open = 1, Closed = 2, TemporaryOpen = 3 };

// Which patients the player has. Only open ones fall ill by chance in NeedController. No room opens
// or closes one yet.
class ClosedCharacters {
 public:
  static CharacterState GetState(Character character);  // None for one that can't be locked
  static bool IsCharacterOpen(Character character) {
    return GetState(character) == CharacterState::Open;
  }
  static bool IsCharacterClosed(Character character) {
    return GetState(character) == CharacterState::Closed;
  }
  static bool IsCharacterTemporaryOpen(Character character) {
    return GetState(character) == CharacterState::TemporaryOpen;
  }
  static void SetState(Character character, CharacterState characterState) {
    _characters[character] = characterState;
  }

 private:
  static std::map<Character, CharacterState> _characters;
};

}  // namespace Tavimor
