#pragma once

#include "Game/Scripts/AllergyTest/Allergens.h"
#include "Game/Scripts/AllergyTest/PipetteBase.h"

namespace Tavimor {

namespace AlergyTest {
class AllergyVariants;
}  // namespace AlergyTest

// The pipette that tests the foods. After each of them it comes back to its holder, and asks
// for the finger again.
class Pipette : public AlergyTest::PipetteBase, public IHavePrompt {
  SCENE(Pipette, PipetteBase, _holder, _liquidRenderer, _allergyVariants, _pipetteColorList)

 public:
  // It has been put on a food: it fills with the colour of an allergen, or else flies back.
  bool CheckAllergies(AlergyTest::AllergyType type);
  void PlayAnimation(Vec3 point) { StartRoutine(WaitAnimation(point)); }
  void LeadTo(Transform& food) { Get<Prompt::PromptWay>()->SetTo(food); }  // the finger
  void Hide();

 protected:
  void OnEnabled() override;
  void OnStarted() override { AskForPrompt(); }

 private:
  void AskForPrompt() { StartPrompt(*this); }
  void RotatePipette();
  Routine WaitAnimation(Vec3 point);

  Ref<Transform> _holder;
  Ref<SpriteRenderer> _liquidRenderer;
  Ref<AlergyTest::AllergyVariants> _allergyVariants;
  std::vector<AlergyTest::AllergyTypeColor> _pipetteColorList;
};

}  // namespace Tavimor
