#pragma once

#include <map>

#include "engine/drawing/Strokes.h"

struct SDL_Renderer;

namespace engine {

// Brings pictures onto the screen where the processor does it, without a graphics card. What is
// shown in the same size and tone frame after frame is kept as it came out.
class PlainCopies {
 public:
  explicit PlainCopies(SDL_Renderer* renderer) : _renderer(renderer) {}
  PlainCopies(const PlainCopies&) = delete;
  PlainCopies& operator=(const PlainCopies&) = delete;
  ~PlainCopies();

  // Its corners are whole pixels, and the renderer already keeps to its clip. So a part of it comes
  // out as in the whole.
  void Draw(const Stroke& stroke, Vec2 screen);
  // Before a texture changes or goes.
  void Forget(SDL_Texture* texture);
  // What was not drawn lately goes; once a frame.
  void Tidy();

 private:
  void Upright(const Stroke& stroke, Box place, Vec2 screen);
  // False if the texture can't be read, as one that was drawn into.
  bool Turned(const Stroke& stroke, Vec2 screen);
  struct Look {
    SDL_Texture* texture;
    std::array<int, 4> source;  // x, y, width and height in the texture
    int width, height;          // on the screen
    uint32_t tone;
    auto operator<=>(const Look&) const = default;
  };
  struct Copy {
    int64_t used = 0;  // the frame
    bool tried = false;
    SDL_Texture* ready = nullptr;  // none if it would save nothing
  };

  SDL_Texture* Make(const Look& look);
  void Drop(auto which);
  uint32_t* Sheet(int width, int height, int& pitch);

  SDL_Renderer* _renderer;
  std::map<Look, Copy> _copies;
  int _pixels = 0;  // of all that are ready
  int64_t _frame = 1;
  SDL_Texture* _sheet = nullptr;  // what is turned is put together here
  int _sheetWidth = 0, _sheetHeight = 0;
};

}  // namespace engine
