#include "Game/Scripts/HallMemory/HospitalHallLoader.h"

#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/NeedController.h"
#include "Game/Scripts/Scenes.h"

namespace Tavimor::HospitalHall {

std::vector<HospitalHallLoader::CharacterPlaceContainer> HospitalHallLoader::characters{
    {Character::Mirtel},    {Character::Ronna},     {Character::Suvik},     {Character::Okrun},
    {Character::Quillo},    {Character::Pelko},     {Character::Cat},       {Character::Dog1},
    {Character::Frog},      {Character::Koala},     {Character::Leopard},   {Character::Panda},
    {Character::Lion},      {Character::Dog2},      {Character::Mouse},     {Character::Lumetta_1},
    {Character::Lumetta_2}, {Character::Lumetta_3}, {Character::Lumetta_4}, {Character::Lumetta_5},
    {Character::Lumetta_6}, {Character::Lumetta_7},
};
Scenes HospitalHallLoader::needCharcterFloor = Scenes::HospitalHallZeroFloor;

HospitalHallLoader::CharacterPlaceContainer HospitalHallLoader::LoadCharacterIn(
    Character character) {
  const auto found = std::ranges::find(characters, character, &CharacterPlaceContainer::character);
  return found == characters.end() ? CharacterPlaceContainer{character} : *found;
}

void HospitalHallLoader::SaveCharacterIn(Character character, HospitalPlace hospitalPlace) {
  Store::SetText(CharacterSelector::_charactername, EnumName(character));
  _lastSavedCharacter = character;
  SetPlace(character, hospitalPlace);
}

void HospitalHallLoader::SetPlace(Character character, HospitalPlace hospitalPlace) {
  const auto found = std::ranges::find(characters, character, &CharacterPlaceContainer::character);
  if (found == characters.end()) {
    characters.push_back({character, hospitalPlace});
    return;
  }
  if (hospitalPlace == HospitalPlace::Door || hospitalPlace == HospitalPlace::Lift) {
    for (auto& each : characters) {
      if (each.hospitalPlace == hospitalPlace && !NeedController::IsCured(each.character)) {
        each.hospitalPlace = HospitalPlace::Panel;
      }
    }
  }
  found->hospitalPlace = hospitalPlace;
}

}  // namespace Tavimor::HospitalHall
