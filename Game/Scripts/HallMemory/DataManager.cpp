#include "Game/Scripts/HallMemory/DataManager.h"

#include <cstdio>

namespace Tavimor {
namespace {

std::string StateKey(Character character) { return EnumName(character) + " state"; }

std::string TimeKey(const CharacterClosetStateController& character) {
  return Join(character.name(), " (", character.type().fullName, ")");
}

}  // namespace

void DataManager::SetCharacterClosedState(const CharacterClosetStateController& character,
                                          int state) {
  SetCharacterState(character.characterIdentifier->characterType, state);
}

int DataManager::GetCharacterClosedState(const CharacterClosetStateController& character) {
  return Store::GetInt(StateKey(character.characterIdentifier->characterType));
}

void DataManager::SetCharacterState(Character character, int state) {
  Store::SetInt(StateKey(character), state);
}

void DataManager::SetDateTime(const CharacterClosetStateController& character,
                              const DateTime& time) {
  char text[32];
  std::snprintf(text, sizeof text, "%04d-%02d-%02d %02d:%02d:%02d", time.year, time.month, time.day,
                time.hour, time.minute, time.second);
  Store::SetText(TimeKey(character), text);
}

DateTime DataManager::GetDateTime(const CharacterClosetStateController& character) {
  DateTime time;
  const int read =
      std::sscanf(Store::GetText(TimeKey(character)).c_str(), "%d-%d-%d %d:%d:%d", &time.year,
                  &time.month, &time.day, &time.hour, &time.minute, &time.second);
  // A day that no calendar has is unreadable too.
  return read == 6 && DateTime::FromSeconds(time.ToSeconds()) == time ? time : DateTime();
}

void CharacterSaver::SaveCharacter(std::string characterName) {
  Store::SetText(CharacterSelector::_charactername, characterName);
}

}  // namespace Tavimor
