#include "core/Runtime/SceneManagement/ServiceFade.h"
#include "tests/support/Play.h"

namespace JXT {
namespace {

Ref<SceneObject> Part(const char* name) { return ServiceFade::Instance()->object().Child(name); }
float Fill() { return Part("Cover")->Get<Image>()->fill(); }

TEST(Fade, FinishesTheRunningOneWhenANewOneBegins) {
  Play play("Empty");
  int dark = 0, visible = 0;
  ServiceFade::FadeScreen(1, 0.5f, Action<>(nullptr, [&] { ++dark; }));
  play.Wait(0.24f);
  const auto group = ServiceFade::Instance()->Get<CanvasGroup>();
  EXPECT_NEAR(group->opacity(), 0.5f, 0.05f);
  ServiceFade::FadeScreen(0, 0.5f, Action<>(nullptr, [&] { ++visible; }));
  EXPECT_EQ(dark, 1);
  play.Wait(0.24f);
  EXPECT_NEAR(group->opacity(), 0.25f, 0.05f);
  play.Wait(0.3f);
  EXPECT_EQ(visible, 1);
  EXPECT_FALSE(group->object().active());
}

TEST(Fade, AlsoFinishesOneThatTheInterruptedOneStarts) {
  Play play("Empty");
  std::string heard;
  const auto note = [&](const char* what) {
    return Action<>(nullptr, [&heard, what] { heard += what; });
  };
  ServiceFade::FadeScreen(1, 0.5f, Action<>(nullptr, [&] {
                            heard += "dark ";
                            ServiceFade::FadeScreen(0, 0.2f, note("back "));
                          }));
  play.Wait(0.2f);
  ServiceFade::FadeScreen(0, 0.5f, note("visible"));
  EXPECT_EQ(heard, "dark back ");
  play.Wait(1);
  EXPECT_EQ(heard, "dark back visible");
  EXPECT_FALSE(ServiceFade::Instance()->object().active());
}

TEST(Fade, FillsTheScreenInHalfItsTimeAndHoldsIt) {
  Play play("Empty");
  bool dark = false;
  auto loading = [] { return Part("Loading")->activeInScene(); };
  ServiceFade::FadeScreenFillAmount(1, 2, Action<>(nullptr, [&] { dark = true; }), true);
  play.Wait(0.9f);
  EXPECT_LT(Fill(), 1);
  EXPECT_FALSE(loading());
  play.Wait(0.3f);
  EXPECT_EQ(Fill(), 1);
  EXPECT_TRUE(loading());
  EXPECT_FALSE(dark);
  play.Wait(1);
  EXPECT_TRUE(dark);

  // Without any time the screen is covered all the same.
  ServiceFade::FadeScreenFillAmount(0, 0);
  EXPECT_FALSE(ServiceFade::Instance()->object().active());
  ServiceFade::FadeScreenFillAmount(1, 0);
  EXPECT_EQ(Fill(), 1);
  EXPECT_TRUE(Part("Cover")->activeInScene());

  // The next fade of the other kind begins with a visible screen.
  ServiceFade::SetAlpha(1);
  ServiceFade::FadeScreenFillAmount(0, 0);
  EXPECT_EQ(ServiceFade::Instance()->Get<CanvasGroup>()->opacity(), 0);
}

TEST(Fade, KeepsFingersFromTheSceneBelow) {
  Play play("Empty");
  const Vec2 middle = Screen::Size() / 2.0f;
  ServiceFade::FadeScreen(1, 0);
  play.Wait(0.1f);
  EXPECT_TRUE(Fingers::ObjectAt(middle));
  ServiceFade::FadeScreen(0, 0.5f);
  play.Wait(0.4f);
  EXPECT_TRUE(Fingers::ObjectAt(middle));
  play.Wait(0.2f);
  EXPECT_FALSE(Fingers::ObjectAt(middle));
}

}  // namespace
}  // namespace JXT
