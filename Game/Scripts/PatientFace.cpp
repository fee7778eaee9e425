#include "Game/Scripts/PatientFace.h"

#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/NeedController.h"
#include "Game/Scripts/SceneLoader.h"
#include "Game/Scripts/SceneLock.h"

namespace Tavimor {

namespace {

using Parts = std::vector<Ref<SceneObject>>;

// What an animation has shown once stays, whatever the next ones do.
void KeepShown(const Parts& parts, Parts& shown) {
  for (const auto& part : parts) {
    if (std::ranges::find(shown, part) != shown.end()) {
      part->SetActive(true);
    } else if (part->active()) {
      shown.push_back(part);
    }
  }
}

Ref<PatientFace> OnStage() {
  const auto& stage = CharacterSelector::s_instance;
  const auto patient = stage ? stage->selectedCharacter() : nullptr;
  return patient ? patient->Get<PatientFace>() : nullptr;
}

}  // namespace

void PatientFace::OnEnabled() {
  _hat = Pose::Find(object(), "WornHat")->Get<SpriteRenderer>();
  _ornament = Pose::Find(object(), "Wear")->Get<SpriteRenderer>();
  if (const auto animator = Get<CharacterAnimatorController>()) {
    Hear(animator->OnChangeAnimation, {this, &PatientFace::Rejoice});
  }
  if (_isHopeful) return;
  const bool bringsJoy = _lastRejoiced != Character::None && _lastRejoiced == character() &&
                         _roomOfJoy == JXT::SceneLoader::GetPreviousSceneName();
  // From room to room it takes its joy along; the hall ends it.
  if (bringsJoy && _illness == Illness::UntilCured) _roomOfJoy = object().scene().name();
  _isHopeful = bringsJoy || GetsItsMedicine();
}

// Whatever it went through before, and whichever way it came.
bool PatientFace::GetsItsMedicine() const {
  const Need need = NeedController::GetNeed(character());
  return std::ranges::count(NeedController::pharmacyNeeds(), need) > 0 &&
         object().scene().name() == EnumName(NeedsToScene::GetScene(need));
}

void PatientFace::GetWell() {
  if (std::exchange(_illness, Illness::None) == Illness::None) return;
  for (const auto& sore : std::exchange(_openSores, {})) FadeOut(*sore);
  _lastRejoiced = character();
  _roomOfJoy = Scene::Active().name();
  OnWell();
}

void PatientFace::Heal(std::string_view sore) {
  const auto healed = std::ranges::find(_openSores, sore, &SceneObject::name);
  if (healed == _openSores.end()) return;
  FadeOut(**healed);
  _openSores.erase(healed);
}

void PatientFace::Soothe() {
  std::vector<Ref<SpriteRenderer>> pictures;
  for (const auto& sore : _openSores) pictures.push_back(sore->Get<SpriteRenderer>());
  FadeSprites(pictures, 0.5f, 0.5f);
}

void PatientFace::Rejoice(AnimatorParameters animation) {
  using enum AnimatorParameters;
  if (_illness == Illness::UntilCured && (animation == Joi || animation == SittingJoy)) GetWell();
}

void PatientFace::CureOnStage() {
  if (const auto face = OnStage()) face->GetWell();
}

void PatientFace::TakeHeartOnStage() {
  if (const auto face = OnStage()) face->TakeHeart();
}

Character PatientFace::character() const {
  const auto identifier = GetInParents<CharacterIdentifier>();
  return identifier ? identifier->characterType : Character::None;
}

bool PatientFace::IsIll() const {
  if (_illness != Illness::WhileInNeed) return _illness == Illness::UntilCured;
  const Need need = NeedController::GetNeed(character());
  return need != Need::None && need != Need::Playroom;
}

void PatientFace::OnLateFrame() {
  // The needs of those who stay behind are forgotten as the hall is left.
  if (_illness == Illness::WhileInNeed && HospitalHall::WayOut::underWay()) return;
  const bool ill = IsIll() && !_isGlad && std::ranges::none_of(_happyEyes, &SceneObject::active);
  const bool sad = ill && !_isHopeful;
  _smile->SetEnabled(!sad);
  _illMouth->SetActive(sad);
  _illBrows->SetActive(ill && _smile->object().active());
  if (_illness == Illness::UntilCured) KeepShown(_sores, _openSores);
  KeepShown(_bare, _bared);
  if (!_hat->object().active()) _hat->SetEnabled(false);
  _ornament->SetEnabled(!_hat->enabled() || !_hat->picture());
}

}  // namespace Tavimor
