#pragma once

#include "Game/Scripts/CharacterRecords.h"

namespace Tavimor {

// Marks a figure with the patient that it shows.
class CharacterIdentifier : public Component {
  SCENE(CharacterIdentifier, Component, characterType)

 public:
  // As its "MouthPoint"; none, with an error, if the figure has no part of that name.
  Ref<SceneObject> Part(std::string_view name) const;

  Character characterType = Character::None;
};

// Puts the patient on stage that the hall has chosen: of the scene's figures it alone is shown.
class CharacterSelector : public Component {
  SCENE(CharacterSelector, Component, characterIdentifiers)

 public:
  static constexpr const char* _charactername = "CharacterName";  // the setting that names it
  static inline Ref<CharacterSelector> s_instance;                // the present scene's

  void SetActiveCharacter();
  const Ref<CharacterIdentifier>& selectedCharacter() const { return _selectedCharacter; }
  const Ref<CharacterAnimatorController>& characterAnimatorController() const {
    return _characterAnimatorController;
  }
  Vec3 PlaceOf(std::string_view part) const;  // of that patient
  Character GetCurrentCharacter() const;
  static Character GetCharacterStatic();  // None in a scene without a selector

  std::vector<Ref<CharacterIdentifier>> characterIdentifiers;

 protected:
  int StartOrder() const override { return -100; }  // others ask for the patient at their start
  void OnCreated() override;

 private:
  void Select(Ref<CharacterIdentifier> figure);

  Ref<CharacterIdentifier> _selectedCharacter;
  Ref<CharacterAnimatorController> _characterAnimatorController;
};

// Finds the driver that a scene lists for the patient on stage. No room uses it yet.
class CharactersAnimatorHolder : public Component {
  SCENE(CharactersAnimatorHolder, Component, characterAnimatorControllers, characterSelector)

 public:
  static inline Ref<CharactersAnimatorHolder> m_characterAnimatorHolder;  // the present scene's

  Ref<CharacterAnimatorController> GetAnimatorController() const;

  std::vector<ComponentCharacterAccordanceCharacterAnimatorController> characterAnimatorControllers;
  Ref<CharacterSelector> characterSelector;

 protected:
  void OnCreated() override { m_characterAnimatorHolder = this; }
};

}  // namespace Tavimor
