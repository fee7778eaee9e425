#include "engine/drawing/Solidity.h"

namespace engine {

Solidity::Solidity(const Pixels& pixels)
    : _size(pixels.width, pixels.height),
      _columns((pixels.width + kCell - 1) / kCell),
      _rows((pixels.height + kCell - 1) / kCell),
      _holes(static_cast<size_t>(_columns + 1) * (_rows + 1)) {
  const auto isHole = [&](int column, int row) {
    const int right = std::min(pixels.width, (column + 1) * kCell);
    const int bottom = std::min(pixels.height, (row + 1) * kCell);
    for (int y = row * kCell; y < bottom; ++y) {
      for (int x = column * kCell; x < right; ++x) {
        if (pixels.At(x, y)[3] != 255) return true;
      }
    }
    return false;
  };
  for (int row = 0; row < _rows; ++row) {
    int inRow = 0;
    for (int column = 0; column < _columns; ++column) {
      inRow += isHole(column, row);
      _holes[static_cast<size_t>(row + 1) * (_columns + 1) + column + 1] =
          HolesBefore(column + 1, row) + inRow;
    }
  }
}

bool Solidity::Covers(const Box& part) const {
  // What is scaled is mixed with the next pixel.
  const Vec2 from = Vec2(part.min.x, 1 - part.max.y) * _size - 1.0f;
  const Vec2 to = Vec2(part.max.x, 1 - part.min.y) * _size + 1.0f;
  const auto cell = [](float pixel, int most) {
    return std::clamp(static_cast<int>(std::floor(pixel / kCell)), 0, most - 1);
  };
  const int left = cell(from.x, _columns), top = cell(from.y, _rows);
  const int right = cell(to.x, _columns) + 1, bottom = cell(to.y, _rows) + 1;
  return HolesBefore(right, bottom) - HolesBefore(left, bottom) - HolesBefore(right, top) +
             HolesBefore(left, top) ==
         0;
}

}  // namespace engine
