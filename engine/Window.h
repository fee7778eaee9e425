#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

struct SDL_Window;
struct SDL_Renderer;
union SDL_Event;

namespace engine {

class ScreenPainter;

// The game in a window, at the screen's own pace. What happens to the window reaches the game as
// fingers (the mouse is one, whichever of its buttons are down), keys, pauses and the wish to quit.
// F11 fills the screen, also at the next start. The view is never narrower than 4:3, nor wider than
// 12:5: a window of another shape has two black bars, which take no touch.
class Window {
 public:
  Window();
  ~Window();
  Window(const Window&) = delete;
  Window& operator=(const Window&) = delete;

  // False if there is no display. From here on the program is not headless. Without a size it takes
  // two thirds of the desktop, or all of a small one. It fills the screen with `fill`, or if F11
  // did so last.
  bool Open(int width = 0, int height = 0, bool fill = false);
  void SetTitle(const std::string& title);
  void SetIcon(std::string_view picture);  // for the task bar, by its path below Resources/Pictures
  // Plays until the program quits, or for some seconds; 0 is without end. After so many seconds
  // without a touch it shows fewer pictures, until the next one.
  void Run(float seconds = 0, float restAfter = 120);
  void Frame(float step);  // plays so many seconds in one frame, and shows it

 private:
  void Read(const SDL_Event& event);
  void MeasureSize();
  Vec2 ToScreen(float x, float y) const;  // from a share of the window, from its upper left
  int FingerOf(int64_t pointer, bool pressed);
  void LiftAll();
  void FillScreen(bool fill);
  void ComeToTheFront();

  SDL_Window* _window = nullptr;
  SDL_Renderer* _renderer = nullptr;
  std::unique_ptr<ScreenPainter> _painter;
  std::vector<int64_t> _pointers;  // by the number of the finger; kNone where it is free
  uint32_t _buttons = 0;           // of the mouse that are down, a bit each
  Vec2 _size{0};                   // pixels, with the bars
  int _beside = 0, _above = 0;     // pixels of the bars: as many right as left, below as above
  bool _paused = false, _focused = true;
  // In the library's milliseconds: when it was touched, and until when each picture is drawn whole.
  uint64_t _touched = 0, _wholeUntil = 0;
  bool _maximised = false;  // while it doesn't fill the screen
  Vec2 _later{0};           // its size once it no longer does, if it has done so from the start
};

}  // namespace engine
