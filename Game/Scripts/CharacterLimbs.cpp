#include "Game/Scripts/CharacterLimbs.h"

#include "Game/Scripts/CharacterSelector.h"

namespace Tavimor {

namespace {

void Show(const std::vector<Ref<SpriteRenderer>>& renderers, const Sprite& picture) {
  for (const auto& renderer : renderers) renderer->SetPicture(picture);
}

// The last one of a patient counts.
template <class Limb>
std::optional<Limb> LastOf(const std::vector<Limb>& limbs, Character Limb::* key, Character who) {
  const auto found = std::find_if(limbs.rbegin(), limbs.rend(),
                                  [&](const Limb& limb) { return limb.*key == who; });
  return found == limbs.rend() ? std::nullopt : std::optional(*found);
}

}  // namespace

void CharacterHandSetter::FindLimbs() {
  if (_targetCharacter == Character::None) return;
  _currenthand = LastOf(_hands, &CharacterHand::_character, _targetCharacter);
  if (!_currenthand) return LogError(Describe(), ": no hand of ", EnumName(_targetCharacter));
  SetLimbs();
}

void CharacterHandSetter::SetLimbs() { Show(_charcterHandInScene, _currenthand->_hand); }

void CharacterLegsSetter::FindLimbs() {
  const Character patient = CharacterSelector::GetCharacterStatic();
  if (IsDoll(patient)) return ShowDollLeg(patient);
  _currentLeg = LastOf(_legs, &CharacterLeg::_characterType, patient);
  if (!_currentLeg) return LogError(Describe(), ": no leg of ", EnumName(patient));
  SetLimbs();
}

void CharacterLegsSetter::SetLimbs() {
  Show(_characterLegsInScene, _currentLeg->_leg);
  Show(_characterPantsInScene, _currentLeg->_pants);
}

void CharacterLegsSetter::ShowDollLeg(Character doll) {
  const auto found = std::ranges::find(_dollLegs, doll, &CharacterHandRender::character);
  if (found == _dollLegs.end() || found->sprite.empty() || !_lumettaLeg) {
    return LogError(Describe(), ": no leg of ", EnumName(doll));
  }
  for (const auto* hidden : {&_characterLegsInScene, &_characterPantsInScene}) {
    if (!hidden->empty()) hidden->front()->object().SetActive(false);
  }
  _lumettaLeg->SetPicture(found->sprite.front());
  _lumettaLeg->object().SetActive(true);
}

}  // namespace Tavimor
