#include <SDL.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/Window.h"
#include "engine/base/Store.h"
#include "engine/base/StoredFiles.h"
#include "engine/device/Device.h"
#include "engine/drawing/Camera.h"
#include "engine/interface/Pointer.h"

using namespace engine;

namespace {

void Happen(Uint32 type, auto change) {
  SDL_Event event{};
  event.type = type;
  change(event);
  SDL_PushEvent(&event);
}

// Does one thing to the window in each frame, and looks at what the game knows in the next.
class Visitor : public Component {
  SCENE(Visitor, Component)

 public:
  int frame = 0;

 private:
  void OnFrame() override {
    auto mouse = [](Uint8 button, int x) {
      return [=](SDL_Event& event) {
        event.button.button = button;
        event.button.x = x;
        event.button.y = 20;
      };
    };
    auto escape = [](SDL_Event& event) { event.key.keysym.sym = SDLK_ESCAPE; };
    auto f11 = [](SDL_Event& event) { event.key.keysym.sym = SDLK_F11; };
    switch (frame++) {
      case 0:
        EXPECT_EQ(Screen::Size(), Vec2(400, 200));
        Happen(SDL_MOUSEBUTTONDOWN, mouse(SDL_BUTTON_RIGHT, 50));
        Happen(SDL_MOUSEBUTTONDOWN, mouse(SDL_BUTTON_LEFT, 70));
        Happen(SDL_MOUSEBUTTONUP, mouse(SDL_BUTTON_RIGHT, 70));
        break;
      case 1:
        EXPECT_EQ(Fingers::Count(), 1);
        EXPECT_EQ(Fingers::Position(), Vec2(50, 180));
        break;
      case 2:
        EXPECT_EQ(Fingers::Phase(), FingerPhase::Resting);
        Happen(SDL_MOUSEBUTTONUP, mouse(SDL_BUTTON_LEFT, 70));
        Happen(SDL_KEYDOWN, escape);
        Happen(SDL_KEYDOWN, f11);
        break;
      case 3:
        EXPECT_TRUE(Keys::WentDown(Key::Escape));
        EXPECT_EQ(Fingers::Phase(), FingerPhase::Ended);
        WaitForStoredFiles();
        EXPECT_THAT(ReadFile(Folders::Persistent() + "/settings.json").value_or(""),
                    testing::HasSubstr("\"FullScreen\": 1"));
        Happen(SDL_QUIT, [](SDL_Event&) {});
        break;
    }
  }
};

TEST(WindowTest, TheGameHearsWhatHappensToItsWindow) {
  Window window;
  ASSERT_TRUE(window.Open(400, 200));
  EXPECT_FALSE(Program::Headless());
  SceneObject::Make("Camera").Add<Camera>();
  auto& visitor = SceneObject::Make("Visitor").Add<Visitor>();
  int frames = 0;
  Program::Leaving() += {&visitor, [&] { frames = visitor.frame; }};
  window.Run();
  EXPECT_GE(frames, 4);
}

TEST(WindowTest, FillsTheScreenAtEachStartThatSaysSo) {
  Store::SetInt("FullScreen", 0);  // F11 has made a window of it
  Window window;
  ASSERT_TRUE(window.Open(400, 200, true));
  EXPECT_TRUE(SDL_GetWindowFlags(SDL_GetWindowFromID(1)) & SDL_WINDOW_FULLSCREEN_DESKTOP);
}

// As after a sleep, the date and the time of play have gone apart.
TEST(WindowTest, TheDateIsTheDevices) {
  Window window;
  ASSERT_TRUE(window.Open(400, 200));
  for (int i = 0; i < 100; ++i) window.Frame(Time::kLongestFrame);
  EXPECT_NEAR(Time::Universal().ToSeconds(), double(std::time(nullptr)), 3);
}

using Sights = testing::TestWithParam<bool>;
INSTANTIATE_TEST_SUITE_P(WindowTest, Sights, testing::Bool());

TEST_P(Sights, KeepTheScreenOnWhileTheGameIsSeen) {
  const bool seenAgain = GetParam();
  Window window;
  ASSERT_TRUE(window.Open(400, 200));
  Device::SetSleepTimeout(Device::kNeverSleep);
  auto becomes = [](Uint8 state) {
    Happen(SDL_WINDOWEVENT, [&](SDL_Event& event) { event.window.event = state; });
  };
  becomes(SDL_WINDOWEVENT_MINIMIZED);
  if (seenAgain) becomes(SDL_WINDOWEVENT_RESTORED);
  Happen(SDL_QUIT, [](SDL_Event&) {});
  window.Run();
  EXPECT_EQ(SDL_IsScreenSaverEnabled(), seenAgain ? SDL_FALSE : SDL_TRUE);
}

// Keeps the shortest time from one picture to the next.
class Stopwatch : public Component {
  SCENE(Stopwatch, Component)

 public:
  static inline uint64_t shortest = 1000;  // milliseconds

 private:
  void OnFrame() override {
    const uint64_t now = SDL_GetTicks64();
    if (_last > 0) shortest = std::min(shortest, now - _last);
    _last = now;
    if (++_frames == 12) Program::Quit();
  }

  uint64_t _last = 0;
  int _frames = 0;
};

using Hands = testing::TestWithParam<bool>;
INSTANTIATE_TEST_SUITE_P(WindowTest, Hands, testing::Bool());

TEST_P(Hands, LetTheGameRestOnceTheyAreGone) {
  const bool holds = GetParam();
  Window window;
  ASSERT_TRUE(window.Open(400, 200));
  SceneObject::Make("Stopwatch").Add<Stopwatch>();
  if (holds) {
    Happen(SDL_MOUSEBUTTONDOWN, [](SDL_Event& event) { event.button.button = SDL_BUTTON_LEFT; });
  }
  window.Run(0, 0);
  EXPECT_EQ(Stopwatch::shortest > 40, !holds) << Stopwatch::shortest;
}

struct Shape {
  Vec2 window, view;
  Vec2 pressed;                // from the window's upper left
  std::optional<Vec2> finger;  // in the view, from its lower left; none on a bar
};

using Shapes = testing::TestWithParam<Shape>;
INSTANTIATE_TEST_SUITE_P(WindowTest, Shapes,
                         testing::Values(Shape{{400, 600}, {400, 300}, {100, 225}, Vec2(100, 225)},
                                         Shape{{400, 600}, {400, 300}, {100, 100}, {}},
                                         Shape{{720, 300}, {720, 300}, {5, 60}, Vec2(5, 240)},
                                         Shape{{1000, 300}, {720, 300}, {250, 60}, Vec2(110, 240)},
                                         Shape{{1000, 300}, {720, 300}, {900, 60}, {}}));

TEST_P(Shapes, HaveTheViewInTheirMiddleAndTheFingerWhereItIsSeen) {
  const Shape& shape = GetParam();
  Window window;
  ASSERT_TRUE(window.Open(int(shape.window.x), int(shape.window.y)));
  EXPECT_EQ(Screen::Size(), shape.view);
  Happen(SDL_MOUSEBUTTONDOWN, [&](SDL_Event& event) {
    event.button.button = SDL_BUTTON_LEFT;
    event.button.x = int(shape.pressed.x);
    event.button.y = int(shape.pressed.y);
  });
  std::optional<Vec2> finger;
  After(RealSeconds(0), {nullptr, [&] {
                           if (Fingers::Count() > 0) finger = Fingers::Position();
                           Program::Quit();
                         }});
  window.Run();
  EXPECT_EQ(finger, shape.finger);
}

}  // namespace
