#pragma once

#include <algorithm>
#include <cstdint>
#include <memory>
#include <vector>

namespace engine {

// Memory for a large texture, without a graphics card. The system hands memory out page by page as
// it is first written, which for such a texture takes longer than a frame. So who will create the
// texture sets it aside, another thread writes to it, and it is freed right before it is needed.
class TextureMemory {
 public:
  // In blocks that lie side by side: a single one would come from the system each time anew. Where
  // memory is handed out in another order, it soon takes what it gets.
  explicit TextureMemory(size_t bytes) {
    const size_t needed = (bytes + kMore) / kBlock + 1;
    size_t inARow = 0;
    while (inARow < needed && _blocks.size() < 4 * needed) {
      const uint8_t* last = _blocks.empty() ? nullptr : _blocks.back().get();
      const uint8_t* next = _blocks.emplace_back(new uint8_t[kBlock]).get();
      inARow = last && std::less()(last, next) && next - last < kBlock + kMore ? inARow + 1 : 1;
    }
    _blocks.erase(_blocks.begin(), _blocks.end() - static_cast<ptrdiff_t>(needed));
  }
  void Write() {
    for (const auto& block : _blocks) std::fill_n(block.get(), kBlock, uint8_t{1});
  }

 private:
  static constexpr ptrdiff_t kBlock = 4 << 20;
  // The library asks for a little more than the pixels take.
  static constexpr ptrdiff_t kMore = 4096;
  std::vector<std::unique_ptr<uint8_t[]>> _blocks;
};

}  // namespace engine
