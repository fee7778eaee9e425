#include "Game/Scripts/PlayroomCollectDoctors/Dressing.h"

#include "Game/Scripts/Effects/Fade.h"

namespace Tavimor::PlayroomCollectDoctors {

Particles& SceneDataCollectDoctor::ParticlesOf(ParticleType type) const {
  if (type == ParticleType::Robe) return *_robeParticle;
  return type == ParticleType::Shoes ? *_shoesParticle : *_headParticle;
}

void ClothesOnCharacter::OnEnabled() {
  Wear(nullptr);
  Hear(ClothesItem::OnItemSelected, {this, &ClothesOnCharacter::Clothe});
}

void ClothesOnCharacter::Clothe(Ref<ClothesItem> item) {
  if (item->typeClothes() != _typeClothes) return;
  const SceneDataCollectDoctor& room = SceneDataCollectDoctor::GetData();
  room.ParticlesOf(particleType).Play();
  if (item == _currentClohes) return Wear(nullptr);

  CharacterAnimatorController* patient = &room.patient();
  patient->SetAnimation(AnimatorParameters::DressReaction)
      .OnComplete({patient, [patient] { patient->SetAnimation(AnimatorParameters::DressIdle); }});
  Wear(item);
}

void ClothesOnCharacter::Wear(const Ref<ClothesItem>& item) {
  _currentClohes = item;
  Get<SpriteRenderer>()->SetPicture(item ? item->CurrentSpriteForCharacter() : nullptr);
  if (_own) _own->SetEnabled(!item);
}

void Robe::Wear(const Ref<ClothesItem>& item) {
  for (const auto& hand : {_leftHand, _rightHand}) {
    hand->SetPicture(item ? item->SpriteHand() : nullptr);
  }
  ClothesOnCharacter::Wear(item);
}

void PlayroomCloset::Open() {
  if (std::exchange(_isOpen, true)) return;
  Log("OPEN");
  FadeIn(*_openDoors);
  FadeOut(*_closeDroors);
}

void PlayroomCollectDoctorCharacterController::OnFrame() {
  if (!Device::DevelopmentBuild() || !Keys::WentDown(Key::A)) return;
  Log("KeyCode.A");
  WalkTo(*_finalPoint, AnimatorParameters::WalkRobe);
}

}  // namespace Tavimor::PlayroomCollectDoctors
