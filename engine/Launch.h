#pragma once

#include <string>

namespace engine {

// How the program begins: the entries that come before the first scene, that scene, and the entries
// that come after it. False if the scene is missing or can't be read.
bool Launch(const std::string& scene);

}  // namespace engine
