#include "Game/Scripts/AllergyTest/FindAllergy/AllergyVariants.h"

#include "Game/Scripts/Extensions/Extensions.h"
#include "Game/Scripts/SayInstead.h"
#include "core/Runtime/Services/BufferManager.h"

namespace Tavimor::AlergyTest {

// --- AllergyVariant ---

void AllergyVariant::PipetteDelivered() {
  const auto pipette = _dropSlot->DragIndex()->Get<Pipette>();
  if (pipette->CheckAllergies(_type)) {
    TaskLine::ChoseRightly();
    pipette->PlayAnimation(transform().position() + Vec3(0, 2, 0));
    StartRoutine(WaitReaction());
  } else {
    SayNo(_wrongVariant);
    Get<Collider>()->SetEnabled(false);
  }
}

Routine AllergyVariant::WaitReaction() {
  Checked(_type);
  co_yield Seconds(0.3f);
  ScaleTo(*_variantVisual, 0, 1.5f);
  SetEnabled(false);
}

// --- AllergyVariants ---

void AllergyVariants::OnEnabled() {
  Hear(_panelAllergy->OnCompleteAllergyVariant, {this, &AllergyVariants::CheckCorrectSelect});
}

void AllergyVariants::GetNeedVariants() {
  const auto foods = Extensions::Shuffle(_allergyVariants);
  allergyTypes.clear();
  for (size_t i = 0; i < kAllergens; ++i) allergyTypes.push_back(foods.at(i)->Type());
  JXT::BufferManager::SetVar(Constants::allergyTypes, allergyTypes);
  _panelAllergy->GetAllergyList(allergyTypes);
}

void AllergyVariants::Show() {
  _panelAllergy->Show();
  for (const auto& food : _allergyVariants) food->object().SetActive(true);
  LeadToNextAllergen();
}

void AllergyVariants::LeadToNextAllergen() {
  const auto next = std::ranges::find_if(_allergyVariants, [this](const auto& food) {
    return !food->IsTested() && std::ranges::count(allergyTypes, food->Type()) > 0;
  });
  if (next != _allergyVariants.end()) _pipette->LeadTo((*next)->transform());
}

void AllergyVariants::CheckCorrectSelect() {
  if (--_needAllergyNumber > 0) return LeadToNextAllergen();
  _panelAllergy->Hide();
  _pipette->Hide();
  _allergyController->Finish();
}

// --- TypeAllergiesController ---

void TypeAllergiesController::OnStarted() {
  _allergyVariants->GetNeedVariants();
  _allergyVariants->Show();
}

void TypeAllergiesController::Finish() {
  _tween = After(RealSeconds(2), {this, [this] { _sceneSwitcher->LoadNextScene(); }});
}

}  // namespace Tavimor::AlergyTest
