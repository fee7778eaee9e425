#include "Game/Scripts/ClosedCharacters.h"

namespace Tavimor {

std::map<Character, CharacterState> ClosedCharacters::_characters = [] {
  std::map<Character, CharacterState> start;
  for (const auto& each : EnumValues<Character>()) {
    start[static_cast<Character>(each.value)] = CharacterState::Closed;
  }
  for (Character free :
       {Character::Mirtel, Character::Ronna, Character::Dog2, Character::Cat, Character::Koala}) {
    start[free] = CharacterState::Open;
  }
  start.erase(Character::None);
  start.erase(Character::Pimsy);
  return start;
}();

CharacterState ClosedCharacters::GetState(Character character) {
  const auto found = _characters.find(character);
  return found == _characters.end() ? CharacterState::None : found->second;
}

}  // namespace Tavimor
