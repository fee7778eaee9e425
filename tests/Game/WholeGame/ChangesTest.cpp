// A window without a graphics card draws only what changes.

#include <SDL.h>

#include "engine/drawing/Drawing.h"
#include "engine/drawing/ScreenPainter.h"
#include "tests/Game/WholeGame/Steps.h"

namespace Tavimor::WholeGame {
namespace {

// A window without a graphics card.
class Display {
 public:
  Display() {
    const Vec2 size = Screen::Size();
    _window = SDL_CreateWindow("", 0, 0, static_cast<int>(size.x), static_cast<int>(size.y), 0);
    _renderer = SDL_CreateRenderer(_window, -1, SDL_RENDERER_SOFTWARE);
    _painter = std::make_unique<ScreenPainter>(_renderer, 1.0f);
  }
  Display(const Display&) = delete;
  Display& operator=(const Display&) = delete;
  ~Display() {
    _painter.reset();
    SDL_DestroyRenderer(_renderer);
    SDL_DestroyWindow(_window);
  }

  void Show() {
    _painter->BeginFrame();
    Drawing::Get().DrawScreen(*_painter);
    _painter->EndFrame();
  }
  void ShowWhole() {
    _painter->DrawAllAnew();
    Show();
  }
  Pixels Shown() const {
    const SDL_Surface* screen = SDL_GetWindowSurface(_window);
    Pixels pixels(screen->w, screen->h);
    SDL_ConvertPixels(screen->w, screen->h, screen->format->format, screen->pixels, screen->pitch,
                      SDL_PIXELFORMAT_RGBA32, pixels.bytes.data(), screen->w * 4);
    return pixels;
  }

 private:
  SDL_Window* _window;
  SDL_Renderer* _renderer;
  std::unique_ptr<ScreenPainter> _painter;
};

// Meanwhile a finer picture may have taken the place of a coarse one, so blocks are compared.
bool AreTheSame(const Pixels& a, const Pixels& b) {
  constexpr int kBlock = 8, kMostFiner = 64;  // pixels, and of 255
  return std::ranges::equal(ScaledDown(a, kBlock).bytes, ScaledDown(b, kBlock).bytes,
                            [](int x, int y) { return std::abs(x - y) <= kMostFiner; });
}

class Onlooker : public RoomPlay {
 public:
  using RoomPlay::RoomPlay;

 private:
  void AfterFrame() override {
    RoomPlay::AfterFrame();
    _display.Show();
    if (++_frames % 25 != 0) return;
    const Pixels screen = _display.Shown();
    _display.ShowWhole();
    EXPECT_TRUE(AreTheSame(screen, _display.Shown()))
        << "In " << Scene::Active().name() << " something old is left after "
        << static_cast<float>(_frames) * kFrame << " s";
  }

  Display _display;
  int _frames = 0;
};

using Changes = testing::TestWithParam<std::string>;
INSTANTIATE_TEST_SUITE_P(, Changes,
                         testing::Values("HospitalHallFirstFloor", "Traumotologist", "Infection",
                                         "WashTheFloors", "PharmacyMixture", "MeasurePressure",
                                         "DentistXRayPhotos", "PlayroomColoringBook"),
                         [](const auto& scene) { return scene.param; });

TEST_P(Changes, LeaveTheScreenAsIfAllWereDrawn) {
  const auto room = Room::Of(GetParam());
  const Character who = room ? Visit{*room, room->seeds.front(), true}.Prepare() : Character::Cat;
  Onlooker play(GetParam(), who);
  play.Wait(5);
  if (room) room->steps(play);
}

// Only what is seen of it is held finely.
using AVastPicture = testing::TestWithParam<bool>;
INSTANTIATE_TEST_SUITE_P(FromTheFirstFrameOnOrLater, AVastPicture, testing::Bool());

TEST_P(AVastPicture, IsThereWhereverTheViewGoes) {
  auto& camera = SceneObject::Make("Camera").Add<Camera>();
  Display display;
  if (GetParam()) display.Show();
  auto& sprite = SceneObject::Make("Vast").Add<SpriteRenderer>();
  sprite.SetPicture(Picture::Load("Dentist/Room/NearBear"));
  for (const Vec2 place : {Vec2(0, 0), Vec2(5, 6), Vec2(-6, -7), Vec2(0, -2)}) {
    camera.transform().SetPosition(WithZ(place));
    display.Show();
    EXPECT_TRUE(AreTheSame(display.Shown(), Screenshot())) << place.x << "," << place.y;
    for (int frame = 0; frame < 60; ++frame) display.ShowWhole();  // meanwhile it is drawn
  }
}

}  // namespace
}  // namespace Tavimor::WholeGame
