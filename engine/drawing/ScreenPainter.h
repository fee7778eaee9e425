#pragma once

#include "engine/drawing/Textures.h"

struct SDL_Renderer;

namespace engine {

// A painter on one of SDL's renderers: the window's, or one that fills a picture in main memory.
class ScreenPainter : public Painter {
 public:
  // `density` is the number of real pixels for one of the painter's.
  ScreenPainter(SDL_Renderer* renderer, float density);
  ScreenPainter(const ScreenPainter&) = delete;
  ScreenPainter& operator=(const ScreenPainter&) = delete;
  ~ScreenPainter() override;

  void Draw(Picture& picture, const Corners& corners, Box part, Colour colour) override;
  void Fill(const Corners& corners, Colour colour) override;
  void PushClip(Box pixels) override;
  void PopClip() override;
  float density() const override { return _density; }

  // From Begin to End everything goes to the screen, or into a picture, which is empty at first.
  void Begin(Vec2 size, const Picture* target = nullptr);
  void End();
  Pixels Read(const Picture& target);

  // The window's painter draws each frame between these two.
  void BeginFrame() { _renderer->BeginFrame(); }
  void EndFrame();
  // What nothing needs any more goes. EndFrame does so by itself.
  void Tidy();
  // The window may have lost what it showed.
  void DrawAllAnew() { _renderer->DrawAllAnew(); }

 private:
  void Add(Sheet* sheet, const Corners& corners, Box part, Colour colour);
  std::optional<Box> Clip() const;  // in real pixels from the upper left

  std::unique_ptr<Renderer> _renderer;
  float _density;
  Textures _textures;
  Vec2 _size{0};
  std::vector<Box> _clips;
};

}  // namespace engine
