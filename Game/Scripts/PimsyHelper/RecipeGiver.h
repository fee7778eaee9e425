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

// The sheet that shows where the patient goes next.
class UIDirectionPanel : public Component {
  SCENE(UIDirectionPanel, Component, pill, mixture, drops, _ointment, _traumatologist, _masseur)

 public:
  std::shared_ptr<Picture> ShowPanel(Recipe recipe);  // answers the picture on it, if it has one

 private:
  Ref<SceneObject> pill, mixture, drops, _ointment, _traumatologist, _masseur;
};

// The end of a room that hands its patient on: the cat comes to the desk, the sheet pops up, flies
// into its paw, and both leave. The template UI/RecipeGiver has all of it.
class RecipeGiver : public Component {
  SCENE(RecipeGiver, Component, _pimsyRecipe, _pimsyHand, _resipeInPimsyHand, _pictureInHand,
        _directionPanel, _target, _directionPanelCanvas)

 protected:
  void OnEnabled() override;
  void OnStarted() override;

 private:
  void StartPimsyMove(Recipe recipe);
  Routine SetResipeToPimsy();

  Ref<PimsyRecipe> _pimsyRecipe;
  Ref<Transform> _pimsyHand;            // where the sheet flies to
  Ref<SceneObject> _resipeInPimsyHand;  // the sheet that the cat carries off
  Ref<SpriteRenderer> _pictureInHand;   // on that one
  Ref<UIDirectionPanel> _directionPanel;
  Ref<Transform> _target;  // where the cat stops
  Ref<Canvas> _directionPanelCanvas;
  Vec3 _startPositionPimsy{0};
};

}  // namespace Tavimor
