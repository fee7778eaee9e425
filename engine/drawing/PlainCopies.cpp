#include "engine/drawing/PlainCopies.h"

#include <sys/mman.h>

namespace engine {
namespace {

// Asks at once for memory that is about to be filled. Page by page, as it is touched, that takes as
// long as to draw it; above all in a virtual machine.
void Claim(void* memory, size_t bytes) {
  constexpr size_t kPage = 4096;
  if (!std::align(kPage, kPage, memory, bytes)) return;
  madvise(memory, bytes / kPage * kPage, MADV_POPULATE_WRITE);
}

}  // namespace

PixelRows Shown(const PixelRows& sheet, const Box& part) {
  const Vec2 size(sheet.width, sheet.height);
  const Vec2 from =
      glm::clamp(glm::round(Vec2(part.min.x, 1 - part.max.y) * size), Vec2(0), size - 1.0f);
  const Vec2 to =
      glm::clamp(glm::round(Vec2(part.max.x, 1 - part.min.y) * size), from + 1.0f, size);
  const Vec2 shown = to - from;
  return sheet.Part(static_cast<int>(from.x), static_cast<int>(from.y), static_cast<int>(shown.x),
                    static_cast<int>(shown.y));
}

bool PlainSheet::Covers(const Box& part) const {
  if (!_solidity) _solidity.emplace(_pixels);
  return _solidity->Covers(part);
}

float PlainSheet::AlongEdges() const {
  if (!_alongEdges) {
    const PixelRows all = rows();
    const auto filled = [](const PixelRows& edge) {
      int empty = 0;
      for (int y = 0; y < edge.height; ++y) {
        empty += static_cast<int>(std::count(edge.At(0, y), edge.At(edge.width, y), 0u));
      }
      return 1 - static_cast<float>(empty) / static_cast<float>(edge.width * edge.height);
    };
    _alongEdges =
        std::max({filled(all.Part(0, 0, width, 1)), filled(all.Part(0, height - 1, width, 1)),
                  filled(all.Part(0, 0, 1, height)), filled(all.Part(width - 1, 0, 1, height))});
  }
  return *_alongEdges;
}

std::optional<PixelRows> PlainCopies::Of(const Stroke& stroke) { return Find(stroke, true); }

PixelRows PlainCopies::Toned(Sheet& sheet, uint32_t tone) {
  const Vec2 size(sheet.width, sheet.height);
  const Corners corners{Vec2(0, size.y), Vec2(0), Vec2(size.x, 0), size};
  return *Find({&sheet, corners, true, {Vec2(0), Vec2(1)}, tone, std::nullopt}, false);
}

std::optional<PixelRows> PlainCopies::Find(const Stroke& stroke, bool mayWait) {
  const auto& [sheet, corners, upright, part, tone, clip] = stroke;
  const PixelRows all = static_cast<const PlainSheet&>(*sheet).rows();
  const Box place = stroke.around();
  const int width = static_cast<int>(place.size().x), height = static_cast<int>(place.size().y);
  if (upright && tone == ~0u && corners[1] == place.min && corners[3] == place.max) {
    const PixelRows shown = Shown(all, part);
    if (shown.width == width && shown.height == height) return shown;
  }

  Corners inPlace = corners;
  for (Vec2& corner : inPlace) corner -= place.min;
  Copy& copy = _copies[{sheet, inPlace, part, tone, upright}];
  if (std::exchange(copy.used, _frame) != _frame) ++copy.frames;
  if (copy.pixels) return copy.rows();

  copy.width = width;
  copy.height = height;
  // From its sheet as it is, what stands upright is drawn as fast as it is copied.
  const bool isNew = copy.frames == 1, isFull = _room <= 0;
  const bool canWait = upright && tone == ~0u ? isNew || isFull : isNew && isFull;
  if (mayWait && canWait) return std::nullopt;
  const size_t size = static_cast<size_t>(width) * height;
  _room -= static_cast<float>(size);
  copy.pixels = std::make_unique_for_overwrite<uint32_t[]>(size);
  Claim(copy.pixels.get(), 4 * size);
  const PixelRows made = copy.rows();
  if (upright) {
    Stretch(Shown(all, part), made, inPlace, tone);
  } else {
    std::fill_n(copy.pixels.get(), size, 0);
    LayTurned(made, made.all(), Toned(*sheet, tone), inPlace, part);
  }
  return made;
}

void PlainCopies::Forget(const Sheet& sheet) {
  std::erase_if(_copies, [&](const auto& each) { return each.first.sheet == &sheet; });
}

void PlainCopies::Tidy(float screen) {
  constexpr int kLongest = 60, kForEach = 8;  // frames
  constexpr float kMost = 6, kMostNew = 1;    // screens
  float all = 0, fresh = 0;
  for (const auto& [look, copy] : _copies) {
    const auto size = static_cast<float>(copy.width * copy.height);
    if (copy.pixels) all += size;
    if (copy.frames == 1 && copy.used == _frame) fresh += size;
  }
  const bool areMany = fresh > kMostNew * screen;
  _room = areMany ? 0 : kMostNew * screen;
  // What was seen in a single frame is growing, or turning; what breathes does so in small steps.
  std::erase_if(_copies, [&](const auto& each) {
    const Copy& copy = each.second;
    const int kept = std::min(kLongest, kForEach * (copy.frames - 1));
    return copy.used < _frame - (all < kMost * screen ? kept : 0);
  });
  // While a camera comes near, all is; the next frame would need as much room once more.
  for (auto& [look, copy] : _copies) {
    if (areMany && copy.frames == 1) copy.pixels.reset();
  }
  ++_frame;
}

}  // namespace engine
