#include "Game/Scripts/AllergyTest/AllergyTestFinalRecipe.h"

#include "Game/Scripts/NeedController.h"
#include "Game/Scripts/Routing.h"
#include "Game/Scripts/ShowJoy.h"

namespace Tavimor::AlergyTest {

void AllergyTestFinalRecipe::OnStarted() {
  const auto patient = characterSelector->characterAnimatorController();
  NeedController::SetNeed(CharacterSelector::GetCharacterStatic(), Need::AllergyTest,
                          Need::PharmacyMixture);
  ShowJoy(*patient, AnimatorParameters::SittingJoy);
  DirectionPharmacy::TransitionToPharma(Recipe::Mixture);
}

}  // namespace Tavimor::AlergyTest
