#pragma once

#include "Game/Scripts/GameEnums.h"
#include "Game/Scripts/PimsyHelper/WalkingCat.h"
#include "engine/interface/Canvas.h"

namespace Tavimor {

// The cat that fetches the recipe.
class PimsyRecipe : public WalkingCat {
  SCENE(PimsyRecipe, WalkingCat, speed)

 public:
  void MoveToTarget(Vec3 target, Action<> arrived = nullptr);
  float speed = 1;  // units a second
};

// A sheet that shows where the patient goes next.
class UIDirectionPanel : public Component {
  SCENE(UIDirectionPanel, Component, pill, mixture, drops, _ointment, _traumatologist, _masseur)

 public:
  void ShowPanel(Recipe recipe);  // pops up
  void ShowPicture(Recipe recipe);

 private:
  Ref<SceneObject> pill, mixture, drops, _ointment, _traumatologist, _masseur;
};

// The end of a room that hands its patient on: the cat comes to the desk, the sheet pops up and
// flies into its paws, and it carries that off before it, for the child to look at. The template
// UI/RecipeGiver has all of it.
class RecipeGiver : public Component {
  SCENE(RecipeGiver, Component, _pimsyRecipe, _pimsyHand, _resipeInPimsyHand, _directionPanel,
        _target, _directionPanelCanvas)

 protected:
  void OnEnabled() override;
  void OnStarted() override;

 private:
  void StartPimsyMove(Recipe recipe);
  Routine SetResipeToPimsy(Recipe recipe);

  Ref<PimsyRecipe> _pimsyRecipe;
  Ref<Transform> _pimsyHand;                 // where the sheet flies to
  Ref<UIDirectionPanel> _resipeInPimsyHand;  // the sheet that the cat carries off
  Ref<UIDirectionPanel> _directionPanel;
  Ref<Transform> _target;  // where the cat stops
  Ref<Canvas> _directionPanelCanvas;
  Vec3 _startPositionPimsy{0};
};

}  // namespace Tavimor
