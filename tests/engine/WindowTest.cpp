#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/Window.h"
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
    auto mouse = [](SDL_Event& event) {
      event.button.button = SDL_BUTTON_LEFT;
      event.button.x = 50;
      event.button.y = 20;
    };
    auto escape = [](SDL_Event& event) { event.key.keysym.sym = SDLK_ESCAPE; };
    switch (frame++) {
      case 0:
        EXPECT_EQ(Screen::Size(), Vec2(400, 200));
        Happen(SDL_MOUSEBUTTONDOWN, mouse);
        break;
      case 1:
        EXPECT_EQ(Fingers::Count(), 1);
        EXPECT_EQ(Fingers::Position(), Vec2(50, 180));
        Happen(SDL_MOUSEBUTTONUP, mouse);
        Happen(SDL_KEYDOWN, escape);
        break;
      case 2:
        EXPECT_TRUE(Keys::WentDown(Key::Escape));
        EXPECT_EQ(Fingers::Phase(), FingerPhase::Ended);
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
  EXPECT_GE(frames, 3);
}

TEST(WindowTest, ATallWindowShowsAViewOfFourToThreeInItsMiddle) {
  Window window;
  ASSERT_TRUE(window.Open(400, 600));
  EXPECT_EQ(Screen::Size(), Vec2(400, 300));
  Happen(SDL_MOUSEBUTTONDOWN, [](SDL_Event& event) {
    event.button.button = SDL_BUTTON_LEFT;
    event.button.x = 100;
    event.button.y = 225;
  });
  Vec2 finger(0);
  After(RealSeconds(0), {nullptr, [&] {
                           finger = Fingers::Position();
                           Program::Quit();
                         }});
  window.Run();
  EXPECT_EQ(finger, Vec2(100, 225));
}

}  // namespace
