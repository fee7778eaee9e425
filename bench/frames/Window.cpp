// What a frame costs in a window without a graphics card, while nobody touches anything.

#include <SDL.h>
#include <benchmark/benchmark.h>

#include "engine/drawing/Drawing.h"
#include "engine/drawing/ScreenPainter.h"
#include "engine/scene/World.h"

namespace {

void ShowFrame(benchmark::State& state, const char* scene) {
  constexpr float kFrame = 1 / 60.0f, kSettled = 7.5f;  // seconds
  SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
  SDL_InitSubSystem(SDL_INIT_VIDEO);
  const Vec2 before = Screen::Size();
  Screen::SetSize(1920, 1080);
  SDL_Window* window = SDL_CreateWindow("", 0, 0, 1920, 1080, 0);
  SDL_Renderer* renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_SOFTWARE);
  {
    ScreenPainter painter(renderer, 1);
    const auto frame = [&] {
      World::Get().Frame(kFrame);
      painter.BeginFrame();
      Drawing::Get().DrawScreen(painter);
      painter.EndFrame();
    };
    World::Get().OpenScene(scene);
    for (float time = 0; time < kSettled; time += kFrame) frame();
    for (auto _ : state) frame();
  }
  SDL_DestroyRenderer(renderer);
  SDL_DestroyWindow(window);
  Screen::SetSize(static_cast<int>(before.x), static_cast<int>(before.y));
}

[[maybe_unused]] const bool kListed = [] {
  for (const char* scene : {"NewDentistCabinet", "DentistLevelCabinet", "DentistSoreGums",
                            "BeachSteppedShell", "MainMenu", "HospitalHallZeroFloor"}) {
    benchmark::RegisterBenchmark(Join("ShowFrame/", scene).c_str(), ShowFrame, scene)
        ->Iterations(120)
        ->Unit(benchmark::kMicrosecond);
  }
  return true;
}();

}  // namespace
