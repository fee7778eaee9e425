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
  // In blocks that lie side by side: a single one would come from the system each time anew.
  explicit TextureMemory(size_t bytes) {
    for (size_t had = 0; had < bytes + kMore; had += kBlock)
      _blocks.push_back(std::make_unique_for_overwrite<uint8_t[]>(kBlock));
  }
  void Write() {
    for (const auto& block : _blocks) std::fill_n(block.get(), kBlock, uint8_t{1});
  }

 private:
  static constexpr size_t kBlock = 4 << 20;
  static constexpr size_t kMore = 4096;  // the library asks for a little more than the pixels take
  std::vector<std::unique_ptr<uint8_t[]>> _blocks;
};

}  // namespace engine
