#pragma once

#include "engine/drawing/PlainCopies.h"
#include "engine/drawing/Strokes.h"

struct SDL_Renderer;
struct SDL_Window;

namespace engine {

// Draws without a graphics card. In a window it draws, and hands to the display, only what has
// changed since the last frame, and nothing that something solid covers.
class PlainRenderer : public Renderer {
 public:
  explicit PlainRenderer(SDL_Renderer* renderer);

  int largest() const override { return 4096; }
  bool sharesMemory() const override { return _window; }
  std::unique_ptr<Sheet> Hold(Pixels pixels) override;
  void Change(Sheet& sheet, Vec2 upperLeft, const Pixels& pixels) override;
  std::unique_ptr<Sheet> MakeTarget(int width, int height) override;
  Pixels Read(const Sheet& target) override;
  void Forget(const Sheet& sheet) override;

  void Begin(Vec2 size, Sheet* target) override;
  void Draw(const Stroke& stroke) override;
  void End() override;
  void BeginFrame() override {}
  void EndFrame() override;
  void DrawAllAnew() override { _anew = true; }
  void Tidy() override;

 private:
  SDL_Renderer* _sdl;
  SDL_Window* _window;  // none where it draws into main memory
  PlainCopies _copies;
  Strokes _strokes;  // of the window
  bool _anew = true;
  int _frames = 0;
  Vec2 _size{0};
  Pixels _screen;                  // where there is no window, or one with other pixels
  std::optional<PixelRows> _into;  // what is drawn at once: a target, or that screen
};

}  // namespace engine
