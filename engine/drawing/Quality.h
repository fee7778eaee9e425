#pragma once

#include <algorithm>
#include <array>

namespace engine {

// How finely drawings are drawn. The lower levels are for devices with little memory.
class Quality {
 public:
  struct Level {
    const char* name;
    float sharpness;  // pixels of a drawing for each one of the screen
  };
  static constexpr std::array<Level, 3> levels{{{"Low", 0.5f}, {"Medium", 0.7f}, {"High", 1}}};
  static constexpr int highest = static_cast<int>(levels.size()) - 1;

  static int level() { return _level; }
  static void SetLevel(int level) { _level = std::clamp(level, 0, highest); }
  static float sharpness() { return levels[static_cast<size_t>(_level)].sharpness; }

 private:
  static inline int _level = highest;
};

}  // namespace engine
