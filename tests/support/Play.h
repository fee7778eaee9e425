#pragma once

#include <gtest/gtest.h>

#include <string>

#include "engine/Player.h"
#include "engine/base/Resources.h"
#include "engine/scene/World.h"

namespace engine {

// The player for tests: what goes wrong while it plays fails the test.
class Play : public Player {
 public:
  // Starts in a scene, of the game's or of tests/scenes.
  explicit Play(const std::string& scene) {
    Resources::AddSceneRoot(HOSPITAL_DATA_ROOT "/tests/scenes");
    OnTrouble = [](const std::string& what) { ADD_FAILURE() << what; };
    if (!World::Get().OpenScene(scene)) ADD_FAILURE() << "there is no scene " << scene;
    Wait(kFrame);
  }
};

}  // namespace engine
