#pragma once

#include "Game/Scripts/AllergyTest/Allergens.h"
#include "Game/Scripts/AllergyTest/PipetteBase.h"
#include "Game/Scripts/Effects/Fade.h"

namespace Tavimor::AlergyTest {

// A pipette with one allergen. It leaves a drop on the arm, and goes.
class CheckHandPipette : public PipetteBase {
  SCENE(CheckHandPipette, PipetteBase, _renderer, _rendererDrop, _shadow)

 public:
  void Show(Vec3 startPosition, Colour colour);

 protected:
  void OnEnabled() override;

 private:
  void OnDraggedIcon() { FadeIn(*_shadow); }
  void ResetIcon() { _shadow->SetActive(false); }
  void PlayAnimation() { StartRoutine(WaitAnimation()); }
  Routine WaitAnimation();

  Ref<SpriteRenderer> _renderer, _rendererDrop;  // the liquid and its drop
  Ref<SceneObject> _shadow;                      // marks its place on the arm while it is dragged
};

// Brings one pipette after another, and after the last lets the arm answer.
class HandPipetteController : public Component {
  SCENE(HandPipetteController, Component, OnFinish, _pipette, _pipetteStartPos, _allergy,
        _pipetteColorList)

 public:
  Event<> OnFinish;  // the reaction has been shown

  void StartStage(std::vector<AllergyType> types);

 private:
  void ShowNewPipette();
  void CheckEndStage();
  void ShowAllergy();

  std::vector<Ref<CheckHandPipette>> _pipette;
  Ref<Transform> _pipetteStartPos;
  Ref<SceneObject> _allergy;  // the reaction: inactive, at a scale of 0
  std::vector<AllergyTypeColor> _pipetteColorList;
  std::vector<AllergyType> _needAllergyType;
  size_t _index = 0;
};

}  // namespace Tavimor::AlergyTest
