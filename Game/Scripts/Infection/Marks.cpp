#include "Game/Scripts/Infection/Marks.h"

#include "Game/Scripts/Effects/Pulse.h"

namespace Tavimor::Infection {

namespace {
template <class T>
Ref<T> PartOf(const Component& patient, const std::string& name) {
  if (const auto part = Pose::Find(patient.object(), name)) return part->Get<T>();
  LogError(patient.Describe(), " has no part ", name);
  return nullptr;
}
}  // namespace

void SilhoueteController::OnStarted() {
  _patientBone = PartOf<Transform>(*characterSelector->selectedCharacter(), _boneName);
  _srPatient = PartOf<SpriteRenderer>(*characterSelector->selectedCharacter(), _spriteName);
}

Ref<Transform> HandsHolder::GetCharacterHand(Character patient) const {
  for (const auto& figure : _characterSelector->characterIdentifiers) {
    if (figure->characterType == patient) return PartOf<Transform>(*figure, _handName);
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
