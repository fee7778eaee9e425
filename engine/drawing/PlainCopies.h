#pragma once

#include <map>

#include "engine/drawing/PixelRows.h"
#include "engine/drawing/Solidity.h"

namespace engine {

// A sheet in main memory.
class PlainSheet : public Sheet {
 public:
  explicit PlainSheet(Pixels pixels)
      : Sheet(pixels.width, pixels.height), _pixels(std::move(pixels)) {}

  bool Covers(const Box& part) const override;
  PixelRows rows() const { return PixelRows::Of(_pixels); }
  void Changed() { _solidity.reset(); }

 private:
  mutable Pixels _pixels;
  mutable std::optional<Solidity> _solidity;  // from the first question on
};

// Strokes as they come out on the screen. What is drawn frame after frame stays at hand.
class PlainCopies {
 public:
  // From the upper left corner of the box around it on. None for one that is turned, unless it was
  // drawn before: what moves is laid on the screen right away.
  std::optional<PixelRows> Of(const Stroke& stroke);

  // Before a sheet changes or goes.
  void Forget(const Sheet& sheet);
  // What was not drawn lately goes; once a frame. If it is more than so many pixels, all that this
  // frame didn't need.
  void Tidy(float most);

 private:
  struct Look {
    const Sheet* sheet;
    std::array<float, 8> corners;  // from the upper left one of the box on
    std::array<float, 4> part;
    uint32_t tone;
    auto operator<=>(const Look&) const = default;
  };
  struct Copy {
    int width = 0, height = 0;
    std::unique_ptr<uint32_t[]> pixels;
    int64_t used = 0;  // the last frame
    int frames = 0;    // in which it was used

    PixelRows rows() const { return {pixels.get(), width, height, width}; }
  };

  std::map<Look, Copy> _copies;
  int64_t _frame = 1;
};

}  // namespace engine
