#pragma once

#include "Game/Scripts/CharacterSelector.h"

namespace Tavimor::AlergyTest {

// The end of the allergy test: the patient is glad, and gets a recipe for a mixture.
class AllergyTestFinalRecipe : public Component {
  SCENE(AllergyTestFinalRecipe, Component, characterSelector)

 protected:
  void OnStarted() override;

 private:
  Ref<CharacterSelector> characterSelector;
};

}  // namespace Tavimor::AlergyTest
