#pragma once

#include "engine/drawing/Picture.h"

namespace engine {

// Where nothing shines through a picture: what lies below it there needs no drawing.
class Solidity {
 public:
  explicit Solidity(const Pixels& pixels);

  // Whether all of this part is solid; 0..1 from the lower left.
  bool Covers(const Box& part) const;

 private:
  static constexpr int kCell = 16;  // pixels

  int HolesBefore(int column, int row) const {
    return _holes[static_cast<size_t>(row) * (_columns + 1) + column];
  }

  Vec2 _size;  // pixels
  int _columns, _rows;
  std::vector<int> _holes;  // cells that aren't solid, to the left of a cell and above it
};

}  // namespace engine
