#include "Game/Scripts/Infection/Marks.h"

#include "Game/Scripts/Effects/Pulse.h"

namespace Tavimor::Infection {

void SilhoueteController::OnStarted() {
  const CharacterIdentifier& patient = *characterSelector->selectedCharacter();
  _patientBone = patient.Part(_boneName)->transform();
  _srPatient = patient.Part(_spriteName)->Get<SpriteRenderer>();
}

Ref<Transform> HandsHolder::GetCharacterHand(Character patient) const {
  for (const auto& figure : _characterSelector->characterIdentifiers) {
    if (figure->characterType == patient) return figure->Part(_handName)->transform();
  }
  return nullptr;
}

void Silhouete::OnEnabled() {
  if (isChangeParent) {
    transform().SetParent(*SilhoueteController::GetParentBone());
    transform().SetLocalPosition(Vec3(0));
  }
  _restScale = transform().localScale();
  _pulse = PulseTo(transform(), _maxScale, 1);
}

void Silhouete::OnDisabled() {
  _pulse.Kill();
  transform().SetLocalScale(_restScale);
}

void SuringeSilhouete::OnEnabled() {
  Silhouete::OnEnabled();
  if (isChangeParent) transform().SetLocalPosition({2.5f, 0, 0});
  transform().SetLocalAngles(Vec3(0));
}

}  // namespace Tavimor::Infection
