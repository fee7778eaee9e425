#include <benchmark/benchmark.h>

#include "engine/drawing/Effects.h"

namespace {

// A brush of 1.5 units, 154 cells, on a picture as high as the screen with a mask of 1024 × 1024.
// Every stamp changes all that it covers. A window also asks for the part that has changed.
void StampAndShare(benchmark::State& state) {
  const bool window = state.range(0);
  SceneObject& sheet = SceneObject::Make("Sheet");
  const auto picture =
      Picture::FromPixels("Sheet", 1000, 1000, std::vector<uint8_t>(4'000'000, 255));
  sheet.Add<SpriteRenderer>().SetPicture(picture);
  auto& mask = sheet.Add<PaintedMask>();
  mask.Fill(0, 1024, 1024);
  mask.Share();
  float margin = 0;
  const auto shown = static_cast<SpriteRenderer::Effect&>(mask).Changed(picture, margin);
  const auto brush = Picture::Load("Brushes/DefaultCircleBrush");

  int stamps = 0;
  for (auto _ : state) {
    const uint32_t before = shown->version();
    const Vec2 place(stamps / 2 % 7 - 3, stamps / 14 % 7 - 3);
    mask.Stamp(*brush, place, Vec2(150 / brush->size().x), ++stamps % 2);
    benchmark::DoNotOptimize(mask.Share());
    if (window) benchmark::DoNotOptimize(shown->RenderPart(shown->ChangedSince(before)));
  }
  Destroy(sheet);
}
BENCHMARK(StampAndShare)->ArgName("window")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

}  // namespace
