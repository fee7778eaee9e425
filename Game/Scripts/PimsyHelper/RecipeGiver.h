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
  void ShowPanel(Recipe recipe);

 private:
  Ref<SceneObject> pill, mixture, drops, _ointment, _traumatologist, _masseur;
};

// The end of a room that hands its patient on: the cat comes to the desk and gets the sheet into
// both paws. It holds it out for the child to look at, and carries it off as the room is left. The
// template UI/RecipeGiver has all of it.
class RecipeGiver : public Component {
  SCENE(RecipeGiver, Component, _pimsyRecipe, _directionPanel, _target)

 protected:
  void OnEnabled() override;
  void OnStarted() override;

 private:
  void StartPimsyMove(Recipe recipe);
  Routine HoldSheetOut();

  Ref<PimsyRecipe> _pimsyRecipe;
  Ref<UIDirectionPanel> _directionPanel;  // in the cat's paws
  Ref<Transform> _target;                 // where the cat stops
  Vec3 _startPositionPimsy{0};
};

}  // namespace Tavimor
