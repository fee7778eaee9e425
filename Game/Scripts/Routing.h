#pragma once

#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/NeedController.h"

namespace Tavimor {

// Hands the patient on stage on with a recipe.
class DirectionPharmacy {
 public:
  // Remembers the patient and sets the next scene; the scene is left by whoever hears OnMakeRecipe.
  static void TransitionToPharma(Recipe recipe);
  static inline Event<Recipe> OnMakeRecipe;

  static void MoveToPharmaAfterHospitalHall();  // `nextScene` comes next
  static inline Scenes nextScene{};
};

// Sends the patient to the room of its next need, in rooms that set one.
class NextSceneSelector : public Component {
  SCENE(NextSceneSelector, Component, _hospitalHallFloor, _needNScene, SetNextScene,
        SetNextHallScene)

 public:
  void SetNextScene(Need obj);
  void SetNextHallScene();

 protected:
  void OnEnabled() override;

 private:
  Scenes _hospitalHallFloor{};
  std::vector<NeedsToScene::Way> _needNScene = NeedsToScene::needNScene;
};

// Ends a room whose treatment goes on elsewhere, once all its steps are done.
class SwitcherAfterSatisfiedNeed : public Component {
  SCENE(SwitcherAfterSatisfiedNeed, Component, _characterSelector, _satisfiedNeed, _nextNeed,
        _recipe, Treat, SceneSwitherPharmacy)

 public:
  void Treat();  // the last step is done: the patient has its next need, also if the child leaves
  void SceneSwitherPharmacy();

 protected:
  void OnEnabled() override;

 private:
  Ref<CharacterSelector> _characterSelector;
  Need _satisfiedNeed = Need::None;
  Need _nextNeed = Need::None;
  Recipe _recipe = Recipe::None;  // follows from the next need if that is an ointment or a mixture
};

// Ends a pharmacy. A patient that needs any medicine is cured and goes to the reception; all others
// go back to the pharmacy's floor.
class PharmacySceneSwither : public Component {
  SCENE(PharmacySceneSwither, Component, _finalEffect, _targetNeed, SceneSwitherPharmacy)

 public:
  // The last step is done. Who has come for it is cured from now on, also if the child leaves.
  static inline Event<> MedicineMade;
  static inline Event<> PharmacySceneEnded;  // and the final panel comes
  void SceneSwitherPharmacy();

 protected:
  void OnEnabled() override;

 private:
  void GiveMedicine();

  Maybe<SceneObject> _finalEffect;
  Need _targetNeed = Need::None;  // that this pharmacy serves
  bool _isGiven = false;
};

// A room that cures the patient on stage does so with its last step: the child may leave while the
// patient rejoices. One that had come for something else goes back to the room's own floor.
void CureOnStage(Need treated);
// After the joy: the final panel, at once or, for a patient that was not cured, after a while.
Routine EndWithCure();

}  // namespace Tavimor
