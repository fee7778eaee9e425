#include <SDL.h>
#include <gtest/gtest.h>
#include <malloc.h>

namespace {

// While it lives, the memory that the picture reader is given holds this number all over.
class UnsetMemory {
 public:
  explicit UnsetMemory(float number) {
    filling = number;
    SDL_GetMemoryFunctions(&allocate, &allocateZeroed, &resize, &release);
    SDL_SetMemoryFunctions([](size_t size) { return Resize(nullptr, size); }, allocateZeroed,
                           &Resize, release);
  }
  ~UnsetMemory() { SDL_SetMemoryFunctions(allocate, allocateZeroed, resize, release); }

 private:
  static void* Resize(void* memory, size_t size) {
    const size_t kept = (malloc_usable_size(memory) + sizeof(float) - 1) / sizeof(float);
    auto* numbers = static_cast<float*>(resize(memory, size));
    for (size_t i = kept; i < malloc_usable_size(numbers) / sizeof(float); ++i)
      numbers[i] = filling;
    return numbers;
  }

  static inline float filling;
  static inline SDL_malloc_func allocate;
  static inline SDL_calloc_func allocateZeroed;
  static inline SDL_realloc_func resize;
  static inline SDL_free_func release;
};

Pixels Drawn(const Picture& picture, float scale, float filling) {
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
      EXPECT_TRUE(Drawn(*picture, scale, 0).bytes == Drawn(*picture, scale, -9).bytes)
          << file << " at " << scale;
    }
  }
  EXPECT_GT(dashed, 0);
}

}  // namespace
