#pragma once

#include "engine/drawing/Renderer.h"

struct SDL_Renderer;

namespace engine {

// Draws with a graphics card.
class CardRenderer : public Renderer {
 public:
  explicit CardRenderer(SDL_Renderer* renderer);

  int largest() const override { return _largest; }
  std::unique_ptr<Sheet> Hold(Pixels pixels) override;
  void Change(Sheet& sheet, Vec2 upperLeft, const Pixels& pixels) override;
  std::unique_ptr<Sheet> MakeTarget(int width, int height) override;
  Pixels Read(const Sheet& target) override;

  void Begin(Vec2 size, Sheet* target) override;
  void Draw(const Stroke& stroke) override;
  void End() override;
  void BeginFrame() override;
  void EndFrame() override;

 private:
  void SetClip(const std::optional<Box>& clip);

  SDL_Renderer* _sdl;
  int _largest = 4096;
};

}  // namespace engine
