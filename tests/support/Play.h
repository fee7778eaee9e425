#pragma once

#include <gtest/gtest.h>

#include <string>

#include "engine/Player.h"
#include "engine/base/Resources.h"
#include "engine/scene/World.h"
#include "tests/support/Errors.h"

namespace engine {

// The player for tests: what goes wrong while it plays fails the test.
class Play : public Player {
 public:
  // Starts as the program does, in a scene of the game's or of tests/scenes.
  explicit Play(const std::string& scene) : Play(scene, true) {}

  // By name or path, inactive ones too; the test ends if there is none.
  SceneObject& Thing(const std::string& name) const;
  template <class T>
  T& The(const std::string& name) const {
    return *Thing(name).Get<T>();
  }
  Vec2 PlaceOf(const std::string& name) const;           // in the world
  std::string PictureOf(const std::string& name) const;  // its path; empty if it shows none
  std::string TextOf(const std::string& name) const;

 protected:
  Play(const std::string& scene, bool withEntries);
};

// Only the scene, without the entries of the program's start: no service runs, no music plays and
// no sound is known. For tests of those services themselves.
struct BarePlay : Play {
  explicit BarePlay(const std::string& scene) : Play(scene, false) {}
};

}  // namespace engine
