#include "engine/drawing/TextureMemory.h"

#include <SDL.h>

#include <cstdlib>
#include <cstring>
#include <utility>

namespace engine {
namespace {

constexpr size_t kMore = 1024;  // SDL asks for a little more than the pixels take

SDL_malloc_func allocate = nullptr;
thread_local void* ready = nullptr;
thread_local size_t readyBytes = 0;

void* Allocate(size_t bytes) {
  const bool fits = ready && bytes >= readyBytes && bytes <= readyBytes + kMore;
  return fits ? std::exchange(ready, nullptr) : allocate(bytes);
}

}  // namespace

TextureMemory::TextureMemory(size_t bytes) : _bytes(bytes), _block(SDL_malloc(bytes + kMore)) {
  if (_block) std::memset(_block, 1, bytes + kMore);
}

TextureMemory::~TextureMemory() { SDL_free(_block); }

SDL_Texture* TextureMemory::CreateThere(const std::function<SDL_Texture*()>& create) {
  SDL_calloc_func clear;
  SDL_realloc_func extend;
  SDL_free_func release;
  SDL_GetMemoryFunctions(&allocate, &clear, &extend, &release);
  SDL_SetMemoryFunctions(Allocate, clear, extend, release);
  ready = _block;
  readyBytes = _bytes;
  SDL_Texture* created = create();
  _block = std::exchange(ready, nullptr);
  SDL_SetMemoryFunctions(allocate, clear, extend, release);
  return created;
}

}  // namespace engine
