#include "Game/Scripts/Dravellis/AirFloater2D.h"
#include "Game/Scripts/Dravellis/Extensions.h"
#include "Game/Scripts/Dravellis/Parameters.h"
#include "tests/support/Given.h"
#include "tests/support/Play.h"

namespace Dravellis {
namespace {

TEST(AirFloater2D, DriftsAboutItsPlaceOutOfStep) {
  Play play("Empty");
  const Json still = {{"floatingTime", {0, 15}}};
  auto& one = Given<AirFloater2D>(SceneObject::Make("One"));
  auto& two = Given<AirFloater2D>(SceneObject::Make("Two"), still);
  play.Wait(0.06f);
  EXPECT_NE(one.transform().position().y, two.transform().position().y);
  Vec2 least(0), most(0);
  for (int i = 0; i < 400; ++i) {
    play.Wait(0.1f);
    const Vec2 place = one.transform().position();
    least = glm::min(least, place);
    most = glm::max(most, place);
    EXPECT_EQ(two.transform().position().x, 0);
  }
  EXPECT_LT(Distance(least, {-10, -15}), 0.1f);
  EXPECT_LT(Distance(most, {10, 15}), 0.1f);
  one.SetEnabled(false);
  const Vec3 place = one.transform().position();
  play.Wait(1);
  EXPECT_EQ(one.transform().position(), place);
}

TEST(TweenParams, SettleATweenThatHasNotBegun) {
  Play play("Empty");
  Transform& thing = SceneObject::Make("Thing").transform();
  const TweenParams params{.delay = 0.5f, .ease = Ease::Linear, .independentUpdate = true};
  const Tween tween = params.Fill(MoveXTo(thing, 1, 1));
  Time::SetScale(0);
  play.Wait(1);
  EXPECT_NEAR(thing.position().x, 0.5f, 0.05f);
  TweenParams{.independentUpdate = false}.Fill(tween);
  play.Wait(0.6f);
  EXPECT_EQ(thing.position().x, 1);
}

TEST(TransformParams, ChangeWhatTheyName) {
  Play play("Empty");
  SceneObject& parent = SceneObject::Make("Parent");
  parent.transform().SetPosition(Vec3(1, 1, 0));
  Transform& child = SceneObject::Make("Child", &parent).transform();
  child.SetLocalScale(2);
  TransformParams{.position = Vec3(0)}.Fill(child, Relative::World);
  EXPECT_EQ(child.localPosition(), Vec3(-1, -1, 0));
  EXPECT_EQ(child.localScale(), Vec3(2));
  TransformParams{.rotation = Vec3(0, 0, 90), .scale = Vec3(3)}.Fill(child, Relative::Self);
  EXPECT_EQ(child.localPosition(), Vec3(-1, -1, 0));
  EXPECT_EQ(child.localAngles().z, 90);
  EXPECT_EQ(child.localScale(), Vec3(3));
}

TEST(Vector3Extensions, RotateAboutAPivot) {
  EXPECT_LT(Distance(Vector3Extensions::Rotate({2, 0, 0}, 90, {1, 0, 0}), {1, 1, 0}), 0.0001f);
}

}  // namespace
}  // namespace Dravellis
