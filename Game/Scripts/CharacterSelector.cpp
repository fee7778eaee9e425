#include "Game/Scripts/CharacterSelector.h"

namespace Tavimor {

Ref<SceneObject> CharacterIdentifier::Part(std::string_view name) const {
  const auto part = Pose::Find(object(), name);
  if (!part) LogError(Describe(), " has no part ", name);
  return part;
}

void CharacterSelector::OnCreated() {
  s_instance = this;
  SetActiveCharacter();
}

void CharacterSelector::SetActiveCharacter() {
  const std::string stored = Store::GetText(_charactername);
  const auto find = [this](auto&& wanted) {
    const auto found = std::ranges::find_if(
        characterIdentifiers, [&](const auto& figure) { return figure && wanted(*figure); });
    return found == characterIdentifiers.end() ? Ref<CharacterIdentifier>() : *found;
  };
  const auto shown = find([](auto& figure) { return figure.object().active(); });
  const auto chosen = find(
      [&](auto& figure) { return !stored.empty() && EnumName(figure.characterType) == stored; });

  if (chosen) {
    if (shown && shown != chosen) shown->object().SetActive(false);
    return Select(chosen);
  }
  if (shown) return Select(shown);
  Select(find([](auto& figure) { return figure.characterType == Character::Mirtel; }));
}

void CharacterSelector::Select(Ref<CharacterIdentifier> figure) {
  if (!figure) return LogError(Describe(), ": there is no figure to put on stage");
  figure->object().SetActive(true);
  _selectedCharacter = figure;
  _characterAnimatorController = figure->Get<CharacterAnimatorController>();
}

Vec3 CharacterSelector::PlaceOf(std::string_view part) const {
  return _selectedCharacter->Part(part)->transform().position();
}

Character CharacterSelector::GetCurrentCharacter() const {
  return _selectedCharacter ? _selectedCharacter->characterType : Character::None;
}

Character CharacterSelector::GetCharacterStatic() {
  return s_instance ? s_instance->GetCurrentCharacter() : Character::None;
}

Ref<CharacterAnimatorController> CharactersAnimatorHolder::GetAnimatorController() const {
  const Character patient =
      characterSelector ? characterSelector->GetCurrentCharacter() : Character::None;
  const auto found =
      std::ranges::find(characterAnimatorControllers, patient,
                        &ComponentCharacterAccordanceCharacterAnimatorController::_characterType);
  return found == characterAnimatorControllers.end() ? nullptr : found->component();
}

}  // namespace Tavimor
