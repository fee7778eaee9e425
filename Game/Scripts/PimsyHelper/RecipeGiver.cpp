#include "Game/Scripts/PimsyHelper/RecipeGiver.h"

#include "Game/Scripts/Routing.h"
#include "Game/Scripts/SceneSwitcher.h"
#include "audio/AudioController.h"
#include "core/Runtime/GUI/Alignment.h"

namespace Tavimor {

void PimsyRecipe::MoveToTarget(Vec3 target, Action<> arrived) {
  const Vec3 from = transform().position();
  const float seconds = Distance(Vec2(from), Vec2(target)) / speed;
  Walk(MoveTo(transform(), target, seconds), target.x > from.x ? 180 : 0, false,
       AudioController::PlaySound("PimsySteps").Loop(true), std::move(arrived));
}

void UIDirectionPanel::ShowPanel(Recipe recipe) {
  ScaleTo(transform(), 1, 1).Eased(Ease::InOutElastic);
  ShowPicture(recipe);
}

void UIDirectionPanel::ShowPicture(Recipe recipe) {
  const std::map<Recipe, Ref<SceneObject>> pictures{
      {Recipe::Pill, pill},
      {Recipe::Mixture, mixture},
      {Recipe::Drops, drops},
      {Recipe::Ointment, _ointment},
      {Recipe::Traumatolog, _traumatologist},
      {Recipe::Masseur, _masseur},
  };
  const auto shown = pictures.find(recipe);
  if (shown != pictures.end()) shown->second->SetActive(true);
}

void RecipeGiver::OnEnabled() {
  Hear(DirectionPharmacy::OnMakeRecipe, {this, &RecipeGiver::StartPimsyMove});
}

void RecipeGiver::OnStarted() { _directionPanelCanvas->SetCamera(Camera::Main()); }

void RecipeGiver::StartPimsyMove(Recipe recipe) {
  _pimsyRecipe->object().SetActive(true);
  _pimsyRecipe->Get<JXT::Alignment>()->SetAlignment();  // behind the edge, wherever that is now
  _startPositionPimsy = _pimsyRecipe->transform().position();
  _pimsyRecipe->MoveToTarget(_target->position(), {this, [this, recipe] {
                                                     _directionPanel->ShowPanel(recipe);
                                                     StartRoutine(SetResipeToPimsy(recipe));
                                                   }});
}

Routine RecipeGiver::SetResipeToPimsy(Recipe recipe) {
  Transform& sheet = _directionPanel->transform();
  co_yield Seconds(0.4f);
  MoveTo(sheet, _pimsyHand->position(), 1);
  co_yield ScaleTo(sheet, 0.8f, 0.5f);
  AudioController::PlaySound("PuttingASheet");
  co_yield ScaleTo(sheet, 0, 0.5f);
  _resipeInPimsyHand->ShowPicture(recipe);
  _resipeInPimsyHand->object().SetActive(true);
  _pimsyRecipe->MoveToTarget(_startPositionPimsy);
  SceneSwitcher::FinishScene();
}

}  // namespace Tavimor
