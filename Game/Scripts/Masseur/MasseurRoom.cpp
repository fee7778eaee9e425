#include "Game/Scripts/Masseur/MasseurRoom.h"

#include "Game/Scripts/Items/EnableNextStep.h"
#include "Game/Scripts/NeedController.h"
#include "Game/Scripts/PatientVoice.h"
#include "Game/Scripts/Routing.h"
#include "Game/Scripts/ShowJoy.h"

namespace Tavimor::Masseur {

namespace {
constexpr float kCameraDepth = -10;
}

void MasseurController::OnEnabled() {
  Hear(MasseurItem::OnEnableNextMasseurItem, {this, &MasseurController::EnableNextMasseurItem});
}

void MasseurController::EnableNextMasseurItem() {
  if (EnableNextStep(masseurItems, currentMasseurItemIndex)) return;
  StartRoutine(ShowDiractionPanel());
  OnCompleteLevel();
  NeedController::SetNeed(CharacterSelector::GetCharacterStatic(), Need::Masseur,
                          Need::PharmacyOintment);
}

Routine MasseurController::ShowDiractionPanel() {
  co_yield Seconds(2);
  DirectionPharmacy::TransitionToPharma(Recipe::Ointment);
}

void Bather::Undress() {
  for (const auto& part : _bare) {
    part->SetColour(_fur->colour());
    part->object().SetActive(true);
  }
}

void CharacterAnimationSwitcher::OnEnabled() {
  Hear(_pimsyGIverMasseur->OnPlaceBath, {this, &CharacterAnimationSwitcher::Boutle_OnFill});
  Hear(MasseurController::OnCompleteLevel, {this, &CharacterAnimationSwitcher::SetJoi});
}

Routine CharacterAnimationSwitcher::Bathe() {
  TakePose(AnimatorParameters::Idle, -1);
  _characterSelector->selectedCharacter()->Get<Bather>()->Undress();
  co_yield Seconds(1);
  co_yield RealSeconds(2);
  TakePose(AnimatorParameters::Sitting, -0.7f);
  OnRemoveFromBath();
  co_yield PatientVoice::OnStage().Call("Wow");
  AudioController::PlayVoice("level_praise_3");
}

void CharacterAnimationSwitcher::TakePose(AnimatorParameters pose, float height) {
  _characterSelector->characterAnimatorController()->SetAnimation(pose);
  MoveYTo(_characterSelector->selectedCharacter()->transform(), height, 0.3f);
}

void CharacterAnimationSwitcher::SetJoi() {
  ShoutForJoy(*_characterSelector->characterAnimatorController(), AnimatorParameters::SittingJoy);
}

void WaterDrops::OnEnabled() {
  Hear(_animationSwitcher->OnRemoveFromBath, {this, &WaterDrops::AromaOil_OnAddAromaOil});
  Hear(Towel::OnTowelWash, {this, &WaterDrops::TowelWash});
}

void WaterDrops::AromaOil_OnAddAromaOil() {
  _tween = After(RealSeconds(1.5f), {this, [this] { Get<Particles>()->Play(); }});
}

void MasseurCameraConroller::OnEnabled() {
  Hear(_pimsyShakinIngridients->OnTakeBath, {this, &MasseurCameraConroller::SetStartValue});
  Hear(_pimsyGIverMasseur->OnPlaceBath, {this, &MasseurCameraConroller::ZoomToSlave});
  Hear(Legs::OnEndMasseur, {this, &MasseurCameraConroller::MoveToTowel});
  Hear(MasseurController::OnCompleteLevel, {this, &MasseurCameraConroller::ZoomToStart});
}

void MasseurCameraConroller::SetStartValue() {
  Zoom(_startScale);
  Camera::Main()->transform().SetPosition(Vec3(0, 0, kCameraDepth));
}

void MasseurCameraConroller::ZoomToSlave() {
  const Vec2 place = Vec2(_slave->position()) + Vec2(1, 0);
  Zoom(4);
  Move(place);
  _borderChecker->CheckBorders(WithZ(place, kCameraDepth));
}

void MasseurCameraConroller::MoveToTowel() {
  _borderChecker->CalculateBorders();
  const auto keepInside = [this] { _borderChecker->CheckBorders(_towel->position()); };
  Move(_towel->position()).OnStep({this, keepInside});
}

void MasseurCameraConroller::ZoomToStart() {
  Zoom(_startScale);
  Move(Vec2(0));
}

Tween MasseurCameraConroller::Move(Vec2 place) {
  return _cameraModificator->Move(WithZ(place, kCameraDepth), 1, Ease::Linear);
}

}  // namespace Tavimor::Masseur
