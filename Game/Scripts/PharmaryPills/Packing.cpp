#include "Game/Scripts/PharmaryPills/Packing.h"

#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Effects/SwitchOff.h"
#include "Game/Scripts/PharmaryPills/Catching.h"
#include "Game/Scripts/Routing.h"
#include "Game/Scripts/SayInstead.h"
#include "Game/Scripts/ShowJoy.h"
#include "Game/Scripts/WithSteps.h"

namespace Tavimor::PharmacyPills {

// --- Package ---

void Package::OnEnabled() {
  for (const auto& tablet : _tabletClickIndices) {
    Hear(tablet->OnClickTablet, {this, &Package::SetTableSlot});
  }
  for (const auto& slot : _dropSlots) Hear(slot->ItemDelivered, {this, &Package::PlayEffect});
}

void Package::Open() {
  object().SetActive(true);
  _inCloud->SetActive(true);
  ScaleTo(_frontPackage->transform(), 0.8f, 0.3f);
}

void Package::AskForTablets() {
  if (_indexSlot == std::ssize(_dropSlots)) return;
  for (const auto& tablet : _tabletClickIndices) {
    if (!tablet->IsPacked()) return StartPrompt(*tablet, Get<ParametersPrompt>());
  }
}

void Package::SetTableSlot(DragDropSystem::DragIndex& tablet) {
  for (const auto& slot : _dropSlots) {
    if (slot->live() && !slot->DragIndex()) slot->SetItemSlot(tablet);
  }
}

void Package::PlayEffect() {
  // A quick child fills a place while the package is still moving.
  for (const auto& slot : _dropSlots) {
    const auto& tablet = slot->DragIndex();
    if (tablet && tablet->object().parent() == slot->object().parent()) {
      tablet->transform().SetPosition(slot->transform().position());
    }
  }
  _particle->Play();
  if (++_indexSlot == std::ssize(_dropSlots)) SetPackage();
  AskForTablets();
}

void Package::SetPackage() {
  StopShowPrompt();
  _frontPackage->object().SetActive(true);
  _frontPackage->SetTrigger("Set");
  OnPackingFull();
}

// --- PackagePillsController ---

void PackagePillsController::OnEnabled() {
  Hear(PharmacyPillsBox::PillsCollected, {this, &PackagePillsController::ShowPanel});
}

void PackagePillsController::ShowCorrectPackage() {
  for (const auto& package : _packages) {
    if (package->PackageType() != _targetType) continue;
    _currentPackage = package;
    package->Open();
    package->OnPackingFull += {this, &PackagePillsController::Finish};
  }
}

Routine PackagePillsController::ComeIn() {
  co_yield MoveTo(transform(), Vec3(0), 0.5f).Delay(1);
  _borderCanvas->SetActive(true);
  _pimsy->SetAnimation(AnimatorParameters::Walk);
  co_yield WithSteps(MoveXTo(_pimsy->transform(), -6.5f, 3));
  _pimsy->SetAnimation(AnimatorParameters::Idle);
  ShowRecipe();
  _pimsyCloud->SetActive(true);
  SayInstead("qm_hosp-70");
}

void PackagePillsController::ShowRecipe() {
  MoveTo(_currentPackage->transform(), _pointPackage->position(), 1)
      .OnDone({this, [this] { _currentPackage->AskForTablets(); }});
  FadeOut(*_caught);
  MoveTo(*_plate, _plateStartPoint->position(), 0.7f).Eased(Ease::OutBack);
}

void PackagePillsController::Finish() {
  ScaleTo(_pimsyCloud->transform(), 0, 0.2f).OnDone(SwitchOff(_pimsyCloud->transform()));
  PharmacySceneSwither::MedicineMade();
  ShowJoy(*_pimsy, AnimatorParameters::Joi);
  KillTweens(*_plate);  // of a quick child they still come in
  KillTweens(_currentPackage->transform());
  MoveXTo(*_plate, _plate->position().x + 14, 0.6f).Eased(Ease::InBack);
  constexpr float kShown = 1.45f;
  MoveTo(_currentPackage->transform(), _packedPoint->position(), 0.6f).Delay(0.3f);
  ScaleTo(_currentPackage->transform(), kShown, 0.6f).Eased(Ease::OutBack).Delay(0.3f);
  BringPatient();
  After(RealSeconds(2), {this, [] { PharmacySceneSwither::PharmacySceneEnded(); }});
}

// It comes up behind the table, and stays glad.
void PackagePillsController::BringPatient() {
  constexpr int kBehindTable = 26;
  constexpr float kHeight = 7;
  CharacterAnimatorController& patient =
      *CharacterSelector::s_instance->characterAnimatorController();
  patient.Get<SortingGroup>()->SetOrder(kBehindTable);
  Transform& place = CharacterSelector::s_instance->transform();
  place.SetLocalScale(_patientPoint->localScale());
  place.SetPosition(_patientPoint->position() - Vec3(0, kHeight, 0));
  const auto wave = [&patient] { patient.SetAnimation(AnimatorParameters::Hello); };
  const auto rejoice = [&patient, wave] {
    patient.SetAnimation(AnimatorParameters::Joi, 2).OnComplete({&patient, wave});
  };
  MoveTo(place, _patientPoint->position(), 0.5f)
      .Eased(Ease::OutBack)
      .Delay(0.3f)
      .OnDone({&patient, rejoice});
}

}  // namespace Tavimor::PharmacyPills
