#include "Game/Scripts/AllergyHand.h"

namespace Tavimor::AlergyTest {

void AllergyHand::Show() {
  if (_adaptivePosition) {
    MoveTo(transform(), _showPosition->position(), 1).Eased(Ease::OutBack);
  } else {
    _showHandNode->Do();
  }
}

void AllergyHand::Hide() { _hideHandNode->Do(); }

void AllergyHand::OnStarted() {
  const Character patient = _characterSelector->GetCurrentCharacter();
  const bool doll = IsDoll(patient);
  _baseHand->SetActive(!doll);
  _lumettaHand->SetActive(doll);
  Dress(doll ? _lumettaHandParts : _hand, patient);
  if (!doll && _animalHandPart) _animalHandPart->SetPicture(_hand.front()->picture());
}

void AllergyHand::Dress(const std::vector<Ref<SpriteRenderer>>& parts, Character patient) const {
  const auto own = std::ranges::find(_characterHands, patient, &CharacterHandRender::character);
  if (own == _characterHands.end()) {
    return LogError(Describe(), ": no arm of ", EnumName(patient));
  }
  for (size_t i = 0; i < std::min(parts.size(), own->sprite.size()); ++i) {
    parts[i]->SetPicture(own->sprite[i]);
  }
}

}  // namespace Tavimor::AlergyTest
