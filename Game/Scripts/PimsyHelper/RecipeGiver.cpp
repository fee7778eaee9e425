#include "Game/Scripts/PimsyHelper/RecipeGiver.h"

#include "Game/Scripts/Routing.h"
#include "Game/Scripts/SceneSwitcher.h"
#include "audio/AudioController.h"

namespace Tavimor {

void PimsyRecipe::MoveToTarget(Vec3 target, Action<> arrived) {
  const Vec3 from = transform().position();
  const float seconds = Distance(Vec2(from), Vec2(target)) / speed;
  Walk(MoveTo(transform(), target, seconds), target.x > from.x ? 180 : 0, false,
       AudioController::PlaySound("PimsySteps").Loop(true), std::move(arrived));
}

void UIDirectionPanel::ShowPanel(Recipe recipe) {
  ScaleTo(transform(), 1, 0.3f).Eased(Ease::OutBack);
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

void RecipeGiver::OnStarted() { _startPositionPimsy = _pimsyRecipe->transform().position(); }

void RecipeGiver::StartPimsyMove(Recipe recipe) {
  _pimsyRecipe->MoveToTarget(_target->position(), {this, [this, recipe] {
                                                     _directionPanel->ShowPanel(recipe);
                                                     StartRoutine(HoldSheetOut());
                                                   }});
}

Routine RecipeGiver::HoldSheetOut() {
  AudioController::PlaySound("PuttingASheet");
  co_yield Seconds(1.4f);
  SceneSwitcher::FinishScene();
  co_yield Seconds(0.6f);
  _pimsyRecipe->MoveToTarget(_startPositionPimsy);
}

}  // namespace Tavimor
