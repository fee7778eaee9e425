#pragma once

#include "engine/drawing/Picture.h"

namespace Tavimor::WholeGame {

// How a scene looked and sounded when somebody last found it right, in small files below stored/.
// What is no longer so fails the test, and is left in build/changed; scripts/take-over takes it.

inline const std::string kStored = "tests/Game/WholeGame/stored/";

// What the screen shows, in small.
struct Look {
  static constexpr int kWidth = 160, kHeight = 90;
  // The screen's size must be a multiple of its width.
  static Look Now(int width = kWidth);

  Pixels picture;
  Box view;  // of the scene
};
void Compare(const std::string& name, const Look& look);

// What the screen shows as a line begins, in even smaller.
struct SpokenLine {
  static constexpr int kWidth = 80;

  std::string name;
  Look look;
};
void Compare(const std::string& name, const std::vector<SpokenLine>& lines);

using Score = std::vector<std::string>;  // a line for each sound, as they begin
void Compare(const std::string& name, const Score& score);

// How often each thing came, in one chance after another.
using Counts = std::map<std::string, std::vector<int>>;
void Compare(const std::string& name, const Counts& counts);  // what chance does is no difference

}  // namespace Tavimor::WholeGame
