#pragma once

#include <limits>
#include <unordered_map>

#include "engine/drawing/PixelRows.h"
#include "engine/drawing/Solidity.h"

namespace engine {

// A sheet in main memory.
class PlainSheet : public Sheet {
 public:
  explicit PlainSheet(Pixels pixels)
      : Sheet(pixels.width, pixels.height), _pixels(std::move(pixels)) {
    Premultiply(rows());
    premultiplied = true;
  }

  bool Covers(const Box& part) const override;
  PixelRows rows() const { return PixelRows::Of(_pixels); }
  // How much of an edge isn't empty, at most; 0..1. Where it is much, a neighbour may have to meet
  // it.
  float AlongEdges() const;
  void Changed() {
    _solidity.reset();
    _alongEdges.reset();
  }

 private:
  mutable Pixels _pixels;
  // From the first question on.
  mutable std::optional<Solidity> _solidity;
  mutable std::optional<float> _alongEdges;
};

// What an upright stroke shows of its sheet, in whole pixels, of which there is one at least.
PixelRows Shown(const PixelRows& sheet, const Box& part);

// Strokes as they come out on the screen. What is drawn frame after frame stays at hand.
class PlainCopies {
 public:
  // From the upper left corner of the box around it on. None while it is better drawn from its
  // sheet: if it may be gone in the next frame, or if there are too many new ones.
  std::optional<PixelRows> Of(const Stroke& stroke);

  // A whole sheet at its own size.
  PixelRows Toned(Sheet& sheet, uint32_t tone);

  // Before a sheet changes or goes.
  void Forget(const Sheet& sheet);
  // What was not drawn lately goes; once a frame. If it is much for a screen of so many pixels, all
  // that this frame didn't need.
  void Tidy(float screen);

 private:
  // All that a copy depends on: the place of the corners in the box around them.
  struct Look {
    const Sheet* sheet;
    Corners corners;
    Box part;
    uint32_t tone;
    uint32_t upright;

    std::string_view bytes() const { return {reinterpret_cast<const char*>(this), sizeof *this}; }
    bool operator==(const Look& other) const { return bytes() == other.bytes(); }
  };
  struct Hash {
    size_t operator()(const Look& look) const {
      return std::hash<std::string_view>()(look.bytes());
    }
  };
  struct Copy {
    int width = 0, height = 0;
    std::unique_ptr<uint32_t[]> pixels;
    int64_t used = 0;  // the last frame
    int frames = 0;    // in which it was used

    PixelRows rows() const { return {pixels.get(), width, height, width}; }
  };

  std::optional<PixelRows> Find(const Stroke& stroke, bool mayWait);

  std::unordered_map<Look, Copy, Hash> _copies;
  float _room = std::numeric_limits<float>::max();  // pixels that this frame may still copy
  int64_t _frame = 1;
};

}  // namespace engine
