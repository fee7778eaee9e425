#include "Game/Scripts/Ambulance/PatientParts.h"

#include "Game/Scripts/Ambulance/AmbulanceProblemSceneControllerBase.h"
#include "Game/Scripts/Effects/Fade.h"

namespace Tavimor::Ambulance {

// --- PatchPointCharacter ---

void PatchPointCharacter::OnEnabled() {
  _patch = CopyInactive(*_patchTemplate, &_pointOnHand->object());
  _patch->transform().SetPosition(_pointOnHand->position() + _offsetPosition);
  _patch->transform().SetAngles(Vec3(0));
  _patch->transform().SetLocalScale(_scale);
}

void PatchPointCharacter::SetPatch() {
  FadeIn(*_patch);
  if (_own) FadeOut(*_own);
}

// --- WornHere ---

void WornHere::OnCreated() {
  for (const auto& figure : FindAllInScenes<CharacterIdentifier>(Inactive::Include)) {
    for (const auto& [sprite, picture] : _worn) {
      Pose::Find(figure->object(), sprite)->Get<SpriteRenderer>()->SetPicture(picture);
    }
    // An animal that takes off a boot has its paw below it.
    const auto bare = Pose::Find(figure->object(), "BareSoleLeft")->Get<SpriteRenderer>();
    if (bare->picture()) continue;
    const auto paw = Pose::Find(figure->object(), "SoleLeft")->Get<SpriteRenderer>();
    bare->SetPicture(paw->picture());
    bare->SetColour(paw->colour());
    bare->transform().SetLocalPosition(Vec3(0));
    constexpr float kOverTheBoot = 1.06f;
    bare->transform().SetLocalScale(Vec3(kOverTheBoot));
  }
}

// --- LargeFromAfar ---

void LargeFromAfar::OnLateFrame() {
  constexpr float kNearView = AmbulanceProblemSceneControllerBase::kStepsView, kFarView = 3;
  constexpr float kFactor = 1.76f;
  const float away = (Camera::Main()->size() - kNearView) / (kFarView - kNearView);
  transform().SetLocalScale(_ownScale * std::lerp(1.0f, kFactor, std::clamp(away, 0.0f, 1.0f)));
}

// --- CharacterMove ---

void CharacterMove::OnCreated() {
  for (const auto& point : _patchTransformDefault) _patchVectorDefault.push_back(point->position());
}

Tween CharacterMove::MoveToPatch(std::vector<Vec3> points, float duration) {
  return Walk(FollowPath(transform(), std::move(points), duration, false));
}

Tween CharacterMove::MoveToPoint(Vec2 point, float duration) {
  return Walk(MoveTo(transform(), Vec3(point, 0), duration));
}

void CharacterMove::Laugh() const {
  Pose::Find(object(), "MouthSmile")
      ->Get<SpriteRenderer>()
      ->SetPicture(Picture::Load("Patients/Shared/MouthOpen"));
}

Tween CharacterMove::Walk(Tween move) {
  _moveTween.Kill();
  Get<CharacterAnimatorController>()->SetAnimation(AnimatorParameters::Walk);
  return _moveTween = move;
}

}  // namespace Tavimor::Ambulance
