#pragma once

#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "Game/Scripts/Start.h"

// What the command line asks for; help.txt tells what each option means.
struct Options {
  // Says in one sentence what can't be taken.
  struct Refusal : std::runtime_error {
    using std::runtime_error::runtime_error;
  };

  static Options Read(const std::vector<std::string>& words);  // throws a Refusal

  bool help = false;
  bool listScenes = false;
  std::vector<std::string> sceneRoots;

  Start start;
  std::vector<std::pair<std::string, std::string>> stored;  // keys with their values
  std::optional<uint64_t> seed;
  float seconds = 0;

  bool fullScreen = false;
  bool phone = false;
  bool development = false;
  bool onlyStarts = true;  // nothing is asked for but the game
  bool headless = false;
  std::vector<std::string> steps;
  std::string untilScene;
  std::string picture, trace;
  int width = 0, height = 0;  // of the screen; 0: as it is
};
