#pragma once

#include "Game/Scripts/GameEnums.h"

namespace Tavimor {

using Sprite = std::shared_ptr<Picture>;

constexpr bool IsDoll(Character patient) {
  return patient >= Character::Lumetta_1 && patient <= Character::Lumetta_7;
}

// The hand, and the leg with its trouser leg, as close-up rooms show them.
struct CharacterHand {
  RECORD(CharacterHand, _character, _hand)
  Character _character = Character::None;
  Sprite _hand;
};
struct CharacterLeg {
  RECORD(CharacterLeg, _characterType, _leg, _pants)
  Character _characterType = Character::None;
  Sprite _leg, _pants;
};
struct CharacterHandRender {
  RECORD(CharacterHandRender, character, sprite)
  Character character = Character::None;
  std::vector<Sprite> sprite;
};

// Gives a close-up the limbs of its patient when the scene starts. The templates Patients/Hands and
// Patients/Legs know the pictures of all patients; a scene adds the sprites that show them.
class CharacterLimbsSelector : public Component {
  SCENE(CharacterLimbsSelector, Component)

 public:
  virtual void FindLimbs() = 0;
  virtual void SetLimbs() = 0;

 protected:
  void OnStarted() override { FindLimbs(); }
};

class CharacterHandSetter : public CharacterLimbsSelector {
  SCENE(CharacterHandSetter, CharacterLimbsSelector, _hands, _charcterHandInScene)

 public:
  // Whose hand the next scenes show; with None they stay as drawn.
  static void SetCurrentCharacter(Character character) { _targetCharacter = character; }
  void FindLimbs() override;
  void SetLimbs() override;

 private:
  static inline Character _targetCharacter = Character::None;

  std::vector<CharacterHand> _hands;
  std::vector<Ref<SpriteRenderer>> _charcterHandInScene;
  std::optional<CharacterHand> _currenthand;
};

// Shows the leg of the patient on stage. The dolls' bare legs have a renderer of their own.
class CharacterLegsSetter : public CharacterLimbsSelector {
  SCENE(CharacterLegsSetter, CharacterLimbsSelector, _lumettaLeg, _dollLegs, _legs,
        _characterLegsInScene, _characterPantsInScene)

 public:
  void FindLimbs() override;
  void SetLimbs() override;

 private:
  void ShowDollLeg(Character doll);

  Maybe<SpriteRenderer> _lumettaLeg;
  std::vector<CharacterHandRender> _dollLegs;
  std::vector<CharacterLeg> _legs;
  std::vector<Ref<SpriteRenderer>> _characterLegsInScene, _characterPantsInScene;
  std::optional<CharacterLeg> _currentLeg;
};

}  // namespace Tavimor
