#include "Game/Scripts/AllergyTest/AllergyTestFinalRecipe.h"

#include "Game/Scripts/NeedController.h"
#include "Game/Scripts/Routing.h"
#include "audio/AudioController.h"

namespace Tavimor::AlergyTest {

void AllergyTestFinalRecipe::OnStarted() {
  const auto patient = characterSelector->characterAnimatorController();
  NeedController::SetNeed(CharacterSelector::GetCharacterStatic(), Need::AllergyTest,
                          Need::PharmacyMixture);
  AudioController::PlaySound("PatientJoi");
  patient->SetAnimation(AnimatorParameters::SittingJoy, 2)
      .OnComplete({this, [patient] { patient->SetAnimation(AnimatorParameters::Idle); }});
  DirectionPharmacy::TransitionToPharma(Recipe::Mixture);
}

}  // namespace Tavimor::AlergyTest
