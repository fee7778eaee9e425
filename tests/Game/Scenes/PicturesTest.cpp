#include <gtest/gtest.h>
#include <malloc.h>

#include <cstring>

#include "engine/base/Xml.h"

// Of the memory checks' own library; g++ has no header for it.
extern "C" int __sanitizer_install_malloc_and_free_hooks(void (*)(const volatile void*, size_t),
                                                         void (*)(const volatile void*));

namespace {

// While it lives, memory that nobody has set yet holds this byte all over.
class UnsetMemory {
 public:
#ifdef __SANITIZE_ADDRESS__
  explicit UnsetMemory(uint8_t byte) {
    filling = byte;
    static const int added = __sanitizer_install_malloc_and_free_hooks(Fill, [](auto*) {});
    EXPECT_GT(added, 0);
  }
  ~UnsetMemory() { filling.reset(); }

 private:
  static void Fill(const volatile void* memory, size_t size) {
    constexpr size_t kNeverZeroed = 1 << 16;  // what is larger comes zeroed from the system
    if (filling && size < kNeverZeroed) std::memset(const_cast<void*>(memory), *filling, size);
  }
  static inline std::optional<uint8_t> filling;
#else
  explicit UnsetMemory(uint8_t byte) { mallopt(M_PERTURB, static_cast<uint8_t>(~byte)); }
  ~UnsetMemory() { mallopt(M_PERTURB, 0); }
#endif
};

Pixels Drawn(const Picture& picture, float scale, uint8_t filling) {
  const UnsetMemory memory(filling);
  return picture.Render(scale);
}

// ROOMS.md tells how a dashed line avoids this. Curves are cut into pieces anew for each size.
TEST(Pictures, WithDashesAreDrawnTheSameEachTime) {
  int dashed = 0;
  for (const std::string& file : Resources::List("Pictures", true)) {
    const std::string text = Resources::ReadText(file + ".svg").value_or("");
    if (text.find("dasharray") == std::string::npos) continue;
    ++dashed;
    const auto picture = Picture::Load(file.substr(file.find('/') + 1));
    for (const float scale : {0.3f, 0.576f, 0.72f, 1.08f}) {
      EXPECT_TRUE(Drawn(*picture, scale, 0).bytes == Drawn(*picture, scale, 0xC1).bytes)
          << file << " at " << scale;
    }
  }
  EXPECT_GT(dashed, 0);
}

TEST(Pictures, AreWhole) {
  for (const std::string& file : Resources::List("Pictures", true)) {
    const auto text = Resources::ReadText(file + ".svg");
    EXPECT_TRUE(!text || ParseXml(*text)) << file;
    const auto picture = Picture::Load(file.substr(file.find('/') + 1));
    EXPECT_TRUE(picture && picture->Render(0.2f).width > 0) << file;
  }
}

}  // namespace
