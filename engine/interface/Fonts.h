#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

// The typefaces of the game's languages. Files are opened when the first text needs them, one for
// measuring and one for drawing, whatever the number of sizes.
namespace engine::fonts {

enum class Script { Latin, Cyrillic, Greek, Arabic, Devanagari, Chinese, Japanese, Korean };

struct Face {
  Script script = Script::Latin;
  bool bold = false;
  int file = 0;  // of those that can write the script; a later one has what the first ones lack
  bool rightToLeft = false;
  bool operator==(const Face&) const = default;
};

// The first file that has the character.
Face FaceFor(Script script, bool bold, char32_t character);

// How far a run of one face moves on, in shares of the letter size.
float Advance(const Face& face, std::string_view text);

// A run as pixels: white, row by row from the top, four bytes each.
struct Drawn {
  int width = 0, height = 0;
  Vec2 start{0};  // from the lower left corner to where the run begins on its line
  std::vector<uint8_t> pixels;
};
struct Look {
  int size = 16;  // of the letters, in pixels
  int outline = 0;
  bool italic = false;
};
Drawn Draw(const Face& face, std::string_view text, const Look& look);

}  // namespace engine::fonts
