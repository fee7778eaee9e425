#include "Game/Scripts/Effects/Flowers.h"
#include "Game/Scripts/Effects/PoolMono.h"
#include "Game/Scripts/Effects/PulsationEffect.h"
#include "Game/Scripts/Effects/Pulsing.h"
#include "tests/support/Given.h"
#include "tests/support/Play.h"

namespace Tavimor {
namespace {

TEST(Pulsing, GrowsByItsStrengthAndGoesBackToRest) {
  Play play("Empty");
  Transform& small = SceneObject::Make("Small").transform();
  small.SetLocalScale(Vec3(-0.5f, 0.5f, 1));
  Pulsing& pulse = small.object().Add<Pulsing>();
  play.Wait(0.5f);
  pulse.SetEnabled(false);
  EXPECT_EQ(Vec2(small.localScale()), Vec2(-0.5f, 0.5f)) << "it has not begun yet";
  pulse.SetEnabled(true);
  play.Wait(1.3f);
  EXPECT_NEAR(small.localScale().y, 0.6f, 0.01f);
  play.Wait(0.3f);
  EXPECT_NEAR(small.localScale().y, 0.5f, 0.01f);
  play.Wait(0.2f);
  pulse.SetEnabled(false);
  EXPECT_EQ(Vec2(small.localScale()), Vec2(-0.5f, 0.5f));

  const Transform& big =
      Given<Pulsing>(SceneObject::Make("Big"), {{"startCustomScale", {2, 2, 0}}}).transform();
  play.Wait(1.6f);
  EXPECT_NEAR(big.localScale().x, 2, 0.01f) << "between two pulses";
}

TEST(PulsationEffect, StaysInPlaceHoweverOftenItIsTouched) {
  Play play("Empty");
  Transform& thing = SceneObject::Make("Thing").transform();
  thing.SetLocalScale(Vec3(-1, 1, 1));
  auto& effect = thing.object().Add<PulsationEffect>();
  int completed = 0;
  effect.OnCompleted += {&effect, [&] { ++completed; }};
  play.Wait(0.1f);
  for (int touch = 0; touch < 4; ++touch) {
    effect.Pulsation();
    play.Wait(0.25f);
  }
  play.Wait(1);
  EXPECT_EQ(thing.position(), Vec3(0));
  EXPECT_EQ(thing.localScale(), Vec3(-1, 1, 1));
  EXPECT_EQ(completed, 4);
}

TEST(PoolMono, HandsOutWhatIsFree) {
  Play play("Empty");
  SceneObject& original = SceneObject::Make("Bubble");
  Ref<Pulsing> bubble = original.Add<Pulsing>();
  original.SetActive(false);
  SceneObject& box = SceneObject::Make("Box");
  PoolMono<Pulsing> pool(bubble, 2, box.transform());
  Pulsing& first = pool.GetFreeElement();
  Pulsing& second = pool.GetFreeElement();
  EXPECT_NE(&first, &second);
  EXPECT_TRUE(second.object().activeInScene());
  EXPECT_THROW(pool.GetFreeElement(), std::runtime_error);
  first.object().SetActive(false);
  EXPECT_EQ(&pool.GetFreeElement(), &first);
  pool.autoExpand = true;
  EXPECT_TRUE(pool.GetFreeElement().object().activeInScene());
  EXPECT_EQ(box.childCount(), 3);
}

}  // namespace
}  // namespace Tavimor
