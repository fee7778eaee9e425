#pragma once

#include <map>

#include "engine/drawing/Painter.h"

struct SDL_Renderer;
struct SDL_Texture;

namespace engine {

uint8_t Byte(float share);  // of a colour, as a pixel has it

// Brings pictures onto the screen where the processor does it, without a graphics card. What is
// shown in the same size and tone frame after frame is kept as it came out.
class PlainCopies {
 public:
  explicit PlainCopies(SDL_Renderer* renderer) : _renderer(renderer) {}
  PlainCopies(const PlainCopies&) = delete;
  PlainCopies& operator=(const PlainCopies&) = delete;
  ~PlainCopies();

  // A part of a texture, 0..1 from its lower left, over whole pixels from the screen's upper left.
  void Upright(SDL_Texture* texture, Box place, Box part, Colour colour, Vec2 screen);
  // The same over any four corners. False if the texture can't be read, as one that was drawn into.
  bool Turned(SDL_Texture* texture, const Corners& corners, Box part, Colour colour, Vec2 screen);
  // Before a texture changes or goes.
  void Forget(SDL_Texture* texture);
  // What was not shown in this frame goes; once a frame.
  void Tidy();

 private:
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
