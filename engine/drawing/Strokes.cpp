#include "engine/drawing/Strokes.h"

namespace engine {
namespace {

// Where a screen changes, cell by cell.
class Changes {
 public:
  explicit Changes(const Box& screen)
      : _screen(screen),
        _columns(CellOf(screen.size().x - 1) + 1),
        _cells(static_cast<size_t>(_columns) * (CellOf(screen.size().y - 1) + 1)) {}

  void Add(const Box& area) {
    const Box in = area.Common(_screen);
    for (int row = CellOf(in.min.y); row <= CellOf(in.max.y - 1); ++row) {
      for (int column = CellOf(in.min.x); column <= CellOf(in.max.x - 1); ++column) {
        const Vec2 corner = Vec2(column, row) * kCell;
        const Box there = in.Common({corner, corner + kCell});
        auto& cell = _cells[static_cast<size_t>(row) * _columns + column];
        cell = cell ? cell->Joined(there) : there;
      }
    }
  }
  std::vector<Box> Areas() const {
    std::vector<Box> areas;
    for (const auto& cell : _cells) {
      if (cell) areas.push_back(*cell);
    }
    return areas;
  }

 private:
  // So small that its pixels stay at hand while stroke after stroke is laid over them.
  static constexpr float kCell = 128;
  static int CellOf(float pixel) { return static_cast<int>(pixel / kCell); }

  Box _screen;
  int _columns;
  std::vector<std::optional<Box>> _cells;
};

using Row = std::span<const Stroke>;

// How many must be left out of either row until both go on alike; as few as possible.
std::pair<size_t, size_t> LeftOut(Row one, Row other) {
  for (size_t both = 0; both < one.size() + other.size(); ++both) {
    for (size_t ofOne = 0; ofOne <= both; ++ofOne) {
      const size_t ofOther = both - ofOne;
      if (ofOne >= one.size() || ofOther >= other.size()) continue;
      if (one[ofOne] == other[ofOther]) return {ofOne, ofOther};
    }
  }
  return {one.size(), other.size()};
}

}  // namespace

void Strokes::Forget(const Sheet& sheet) {
  for (Stroke& stroke : _shown) {
    if (stroke.sheet == &sheet) stroke.part = {Vec2(-1), Vec2(-1)};  // as no next one has it
  }
}

// A step of a pixel's part isn't worth a drawing, and would make what turns slowly tremble. But
// what has come to lie pixel by pixel is sharp only there.
void Strokes::Hold() {
  constexpr float kLeast = 0.375f;  // pixels
  const auto isWhole = [](Vec2 corner) { return corner == glm::round(corner); };
  const auto isNear = [](Vec2 a, Vec2 b) {
    return std::abs(a.x - b.x) <= kLeast && std::abs(a.y - b.y) <= kLeast;
  };
  for (Stroke& next : _next) {
    if (std::ranges::all_of(next.corners, isWhole)) continue;
    const auto last = std::ranges::find_if(_shown, [&](const Stroke& each) {
      return each.sheet == next.sheet && each.upright == next.upright && each.part == next.part &&
             std::ranges::equal(each.corners, next.corners, isNear);
    });
    if (last != _shown.end()) next.corners = last->corners;
  }
}

std::vector<Box> Strokes::Show(const Box& screen, bool anew) {
  Hold();
  Changes changes(screen);
  if (anew) changes.Add(screen);
  // Counts so many as changed, and steps over the one that is the same in both rows.
  const auto pass = [&](Row& row, size_t changed) {
    for (const Stroke& stroke : row.first(changed)) {
      if (const auto area = stroke.In(screen)) changes.Add(*area);
    }
    row = row.subspan(std::min(changed + 1, row.size()));
  };
  for (Row old = _shown, next = _next; !old.empty() || !next.empty();) {
    const auto [ofOld, ofNext] = LeftOut(old, next);
    pass(old, ofOld);
    pass(next, ofNext);
  }
  _shown = std::exchange(_next, {});
  const std::span<const Stroke> seen = SeenIn(screen);
  for (const Stroke& stroke : _shown) {
    if (!stroke.sheet) continue;
    const bool isVeiled = !seen.front().sheet;  // while scenes change; what was seen will be again
    stroke.sheet->covered = &stroke < seen.data() && (!isVeiled || stroke.sheet->covered);
  }
  return changes.Areas();
}

std::span<const Stroke> Strokes::SeenIn(const Box& area) const {
  const auto covers = [&](const Stroke& stroke) { return stroke.Covers(area); };
  const auto lowest = std::find_if(_shown.rbegin(), _shown.rend(), covers);
  return {lowest == _shown.rend() ? _shown.begin() : lowest.base() - 1, _shown.end()};
}

}  // namespace engine
