#pragma once

#include "Game/Scripts/GameEnums.h"

namespace Tavimor::PlayroomCollectDoctors {

enum class TypeClothes { Robe, Glasses, Hat, Shoes };

// A set's clothes as one patient wears them; without a patient's name they fit all.
struct CharacterSetClothes {
  RECORD(CharacterSetClothes, _typeCharacter, _robe, _glasses, _hat, _shoes, _hand)

  Character _typeCharacter = Character::None;
  std::shared_ptr<Picture> _robe, _glasses, _hat, _shoes;
  std::shared_ptr<Picture> _hand;  // the robe's sleeve
};

// Clothes that go together, with their pictures for the panels. It may lack glasses and shoes.
struct SetClothes : SharedRecord {
  RECORD(SetClothes, _uiGlasses, _uiHat, _uiShoes, _uiRobe, _spriteForCharacter)

  // The first that fit the patient, if any do.
  const CharacterSetClothes* SetChracter(Character patient) const {
    const auto found = std::ranges::find_if(_spriteForCharacter, [patient](const auto& each) {
      return each._typeCharacter == patient || each._typeCharacter == Character::None;
    });
    return found == _spriteForCharacter.end() ? nullptr : &*found;
  }

  std::shared_ptr<Picture> _uiGlasses, _uiHat, _uiShoes, _uiRobe;
  std::vector<CharacterSetClothes> _spriteForCharacter;
};

}  // namespace Tavimor::PlayroomCollectDoctors
