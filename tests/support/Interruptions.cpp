#include "tests/support/Interruptions.h"

#include <gtest/gtest.h>

#include "Game/Scripts/AutoLoadMainMenu.h"
#include "core/Runtime/SceneManagement/SceneOffer.h"

namespace {

std::map<std::string, JXT::SceneOfferMark::Make> offersKeptAway;

void StopMainMenuCount() {
  if (const auto advance = FindInScenes<AutoLoadMainMenu>()) advance->SetEnabled(false);
}

class NoInterruptions : public testing::Environment {
  void SetUp() override {
    offersKeptAway.insert(JXT::SceneOfferMark::All().extract("RateMeOffer"));
    Scene::ActiveChanged() += &StopMainMenuCount;
  }
};

const auto* const kNoInterruptions = testing::AddGlobalTestEnvironment(new NoInterruptions);

}  // namespace

void AllowInterruptions() {
  JXT::SceneOfferMark::All().merge(offersKeptAway);
  Scene::ActiveChanged() -= &StopMainMenuCount;
}
