#include "Game/Scripts/Routing.h"

#include "Game/Scripts/Items/ItemController.h"
#include "Game/Scripts/PatientFace.h"
#include "Game/Scripts/SceneSwitcher.h"
#include "Game/Scripts/Scenes.h"
#include "Game/Scripts/UI/FinalPanels.h"

namespace Tavimor {

namespace {

// Who is cured is seen off on the ground floor; anybody else goes back to the room's own floor.
void LeadToTheHall(bool cured, Need treated) {
  SceneSwitcher::NextScene = Scenes::HospitalHallZeroFloor;
  if (cured) return;
  for (const auto& [floor, needs] : NeedController::floorNeedsContainers) {
    if (std::ranges::count(needs, treated)) SceneSwitcher::NextScene = floor;
  }
}

}  // namespace

void DirectionPharmacy::TransitionToPharma(Recipe recipe) {
  static const std::map<Recipe, Scenes> ways{
      {Recipe::Pill, Scenes::PharmacyPills},
      {Recipe::Mixture, Scenes::PharmacyMixture},
      {Recipe::Drops, Scenes::PharmacyDropsForHeart},
      {Recipe::Ointment, Scenes::PharmacyOintment},
      {Recipe::Masseur, Scenes::Masseur},
  };
  // Somebody who was cured and still waits in the lift would be given this one's medicine.
  NeedController::PutOffCure();
  NeedController::SavePharmacyPatient(CharacterSelector::GetCharacterStatic());
  if (const auto way = ways.find(recipe); way != ways.end()) SceneSwitcher::NextScene = way->second;
  NeedController::recipe = recipe;
  OnMakeRecipe(recipe);
}

void DirectionPharmacy::MoveToPharmaAfterHospitalHall() { SceneSwitcher::NextScene = nextScene; }

void NextSceneSelector::OnEnabled() {
  Hear(NeedController::OnNeedWasSet, {this, &NextSceneSelector::SetNextScene});
  Hear(NeedController::OnNeedWasntSet, {this, &NextSceneSelector::SetNextScene});
}

void NextSceneSelector::SetNextScene(Need obj) {
  for (const auto& [need, scene] : _needNScene) {
    if (need == obj) SceneSwitcher::NextScene = scene;
  }
}

void NextSceneSelector::SetNextHallScene() { SceneSwitcher::NextScene = _hospitalHallFloor; }

void SwitcherAfterSatisfiedNeed::OnEnabled() {
  if (_nextNeed == Need::PharmacyOintment) _recipe = Recipe::Ointment;
  if (_nextNeed == Need::PharmacyMixture) _recipe = Recipe::Mixture;
  Hear(ItemController::AllItemEndedWork, {this, &SwitcherAfterSatisfiedNeed::SceneSwitherPharmacy});
}

void SwitcherAfterSatisfiedNeed::Treat() {
  NeedController::SetNeed(_characterSelector->GetCurrentCharacter(), _satisfiedNeed, _nextNeed);
}

void SwitcherAfterSatisfiedNeed::SceneSwitherPharmacy() {
  DirectionPharmacy::TransitionToPharma(_recipe);
  Treat();
}

void PharmacySceneSwither::OnEnabled() {
  Hear(MedicineMade, {this, &PharmacySceneSwither::GiveMedicine});
  Hear(PharmacySceneEnded, {this, &PharmacySceneSwither::SceneSwitherPharmacy});
}

void PharmacySceneSwither::GiveMedicine() {
  if (std::exchange(_isGiven, true)) return;
  PatientFace::CureOnStage();
  const Character patient = CharacterSelector::GetCharacterStatic();
  NeedController::GetPharmacyScene(patient);  // remembers who has come for medicine
  // Somebody else may have been sent here earlier, and still waits.
  const bool cured =
      NeedController::pharmacyPatient() == patient && NeedController::CureAPatientAfterPharmacy();
  if (!cured) NeedController::CureAPatient(patient, _targetNeed);  // it did not need any
  LeadToTheHall(cured, _targetNeed);
}

void PharmacySceneSwither::SceneSwitherPharmacy() {
  GiveMedicine();
  if (_finalEffect) _finalEffect->SetActive(true);
  FinalPanelCameraRenderer::OnShowFinalPanel();
}

void CureOnStage(Need treated) {
  const Character patient = CharacterSelector::GetCharacterStatic();
  LeadToTheHall(NeedController::CureAPatient(patient, treated), treated);
}

Routine EndWithCure() {
  if (SceneSwitcher::NextScene != Scenes::HospitalHallZeroFloor) co_yield Seconds(2);
  FinalPanelCameraRenderer::OnShowFinalPanel();
}

}  // namespace Tavimor
