#pragma once

#include <cstddef>
#include <functional>

struct SDL_Texture;

namespace engine {

// Memory for one large texture, without a graphics card. The system hands memory out page by page
// as it is first written, which for such a texture takes longer than a frame. So another thread
// fetches it beforehand.
class TextureMemory {
 public:
  explicit TextureMemory(size_t bytes);
  TextureMemory(const TextureMemory&) = delete;
  TextureMemory& operator=(const TextureMemory&) = delete;
  ~TextureMemory();

  // The texture that is created keeps it from then on.
  SDL_Texture* CreateThere(const std::function<SDL_Texture*()>& create);

 private:
  size_t _bytes;
  void* _block;
};

}  // namespace engine
