#include "Game/Scripts/Doable/CameraSpaceNode.h"
#include "Game/Scripts/Dravellis/Camera/Focus.h"
#include "Game/Scripts/Dravellis/Sprites/CameraSpaceSprite.h"
#include "Game/Scripts/Dravellis/Sprites/SpriteLooks.h"
#include "tests/Game/Dravellis/Stage.h"
#include "tests/support/Errors.h"
#include "tests/support/Frames.h"
#include "tests/support/Given.h"

namespace Dravellis {
namespace {

// It shows 20 by 10 units.
class View : public Stage {
 protected:
  View() : Stage("Instruments") { Screen::SetSize(2000, 1000); }

  Camera& camera = *Camera::Main();
  SceneObject& germ = *FindObject("Germ");
};

TEST_F(View, IsWatchedByOneObserver) {
  const auto observer = CameraObserver::Get(camera);
  EXPECT_EQ(CameraObserver::Get(camera), observer);
  Hear(observer->translatedUnsafe, "moved");
  Hear(observer->rotatedUnsafe, "turned");
  Hear(observer->orthoSizeUnsafe, "zoomed");
  camera.transform().Move({0.000001f, 0, 0});
  camera.transform().Turn(10);
  camera.SetSize(3);
  Frames(2);
  EXPECT_EQ(Heard(), "moved zoomed53");
  EXPECT_FALSE(CameraObserver::Release(camera));
  observer->UpdateSettings({false, false, false});
  EXPECT_TRUE(CameraObserver::Release(camera));
  EXPECT_NE(CameraObserver::Get(camera), observer);
}

TEST_F(View, HoldsThingsAtTheirAnchors) {
  Given<CameraSpacePosition>(germ,
                             {{"anchor", {1, 0}}, {"offset", {-1, 1}}, {"stayOnPosition", true}});
  Given<TransformBorders>(
      *FindObject("Crown"),
      {{"minAnchor2D", {0.25, 0}}, {"maxAnchor2D", {1, 0.5}}, {"maxAnchor", {0, 1}}});
  Given<TransformBorders>(*FindObject("Lever"), {{"space", "World"}, {"axis", "Y"}});
  Frames();
  EXPECT_TRUE(IsAt("Germ", {9, -4}));
  EXPECT_TRUE(IsAt("Crown", {-5, 1}));
  EXPECT_TRUE(IsAt("Lever", {-6, 0}));

  Screen::SetSize(1000, 1000);  // the window is pulled smaller
  Frames();
  EXPECT_TRUE(IsAt("Germ", {4, -4}));
  Screen::SetSize(2000, 1000);

  Given<CameraAdapter>(camera.object(), {{"standartCameraSize", 8}});
  Frames();
  EXPECT_TRUE(IsAt("Germ", {7, -3}));
  Given<CameraAdapter>(camera.object(), {{"us_16_x_9_standart", true}});
  EXPECT_NEAR(camera.size(), 6.609f, 0.001f);
}

TEST_F(View, IsCrossedByANodeAfterOneDelay) {
  Given<CameraSpacePosition>(germ, {{"anchor", {0, 0}}, {"offset", {2, 2}}});
  auto& node = Given<Doable::Custom::CameraSpaceNode>(
      germ, {{"anchor", {0.5, 0.5}}, {"anchorAxis", "XZ"}, {"params", {{"delay", 1}}}});
  Hear(node.completed, "completed");
  play.Wait(0.9f);
  EXPECT_TRUE(IsAt("Germ", {-8, -3}));
  play.Wait(0.6f);
  EXPECT_NEAR(PlaceOf("Germ").x, -4, 0.3f);
  play.Wait(0.6f);
  EXPECT_TRUE(IsAt("Germ", {0, -5}));
  EXPECT_EQ(Heard(), "completed");
}

TEST_F(View, StretchesASpriteBetweenAnchors) {
  auto& sprite = Given<CameraSpaceSprite>(germ, {{"minOffset", {60, 0}},
                                                 {"maxAnchor", {1, 0.5}},
                                                 {"sizeOffset", {2, 0}},
                                                 {"sizeOffsetPivot", {0, 0.5}}});
  const auto covers = [&](Vec2 min, Vec2 max) {
    const Box box = sprite.renderer()->bounds();
    return Distance(box.min, min) + Distance(box.max, max) < 0.001f;
  };
  EXPECT_TRUE(covers({-8, -5}, {12, 0}));
  sprite.SetAnchoredPosition({30, 60});
  EXPECT_TRUE(covers({-8, -4}, {12, 1}));
  camera.SetSize(10);
  Frames();
  EXPECT_TRUE(covers({-16, -8}, {22, 2}));

  auto& panel = Given<SpriteRenderer>(SceneObject::Make("Panel"),
                                      {{"picture", "Framework/Panel"}, {"tiling", "Sliced"}});
  Given<CameraSpaceSprite>(panel.object(), {{"PPUScale", 2}});
  EXPECT_EQ(panel.size(), Vec2(80, 40));
  EXPECT_EQ(panel.transform().localScale(), Vec3(0.5f));
}

TEST_F(View, ShowsASpriteWithARimOrInFront) {
  auto& outline = Given<SpriteOutline>(germ);
  outline.SetOutlineSize(20);
  EXPECT_EQ(outline.width(), 16);
  auto& blur = Given<SpriteBlur>(germ);
  blur.SetBlurRadius(20);
  EXPECT_EQ(blur.radius(), 16);
  blur.SetBlurIterations(-1);
  EXPECT_EQ(blur.radius(), 0);
  auto& toggle = Given<SpriteOrderToggle>(germ, {{"toggleData", {{"order", 9}}}});
  toggle.SetState(true);
  toggle.SetState(true);
  EXPECT_EQ(germ.Get<SpriteRenderer>()->order(), 9);
  toggle.Toggle();
  EXPECT_EQ(germ.Get<SpriteRenderer>()->order(), -1);
}

TEST_F(View, GoesToTheLastFocusAndBack) {
  auto& animator = *camera.Get<CameraFocusAnimator>();
  animator.SetMoveTime(3);
  animator.SetOrthoTime(3);
  animator.FocusCamera({-5, 0, -10}, 1);
  animator.SetMoveTime(1);
  animator.SetOrthoTime(1);
  animator.FocusCamera({2, 1, -10}, 2);
  play.Wait(1.5f);
  EXPECT_TRUE(IsAt("Main Camera", {2, 1}));
  EXPECT_EQ(camera.size(), 2);
  animator.UnfocusCamera();
  play.Wait(1.1f);
  EXPECT_TRUE(IsAt("Main Camera", {0, 0}));
  EXPECT_EQ(camera.size(), 5);
}

TEST_F(View, UsesItsMarkersInTurn) {
  FocusOnController& markers = *FocusOnController::Instance();
  SceneObject& first = *markers.object().children()[0];
  const auto opening = [&] { return first.Child("Opening")->transform().localScale().x; };
  for (int i = 0; i < 8; ++i) EXPECT_EQ(markers.Focus(Vec3(i, 1, 0)), i);
  germ.transform().SetLocalScale(0);
  EXPECT_EQ(markers.Focus(germ.transform()), 0);
  EXPECT_EQ(first.transform().position(), Vec3(0));
  EXPECT_EQ(first.transform().localScale(), Vec3(1));
  EXPECT_EQ(markers.Focus(Ref<Transform>()), -1);

  markers.Unfocus(0);
  markers.UnfocusAll();
  EXPECT_EQ(markers.Focus(Vec3(0)), 0);
  play.Wait(1);
  EXPECT_TRUE(first.active());
  EXPECT_EQ(opening(), 1);
  markers.Unfocus(0);
  markers.Unfocus(8);
  play.Wait(0.2f);
  EXPECT_TRUE(first.active());
  play.Wait(0.2f);
  EXPECT_FALSE(first.active());
  EXPECT_LT(opening(), 0.05f);

  World::Get().OpenScene("Empty");
  ExpectError("has no marker to copy");
  EXPECT_EQ(FocusOnController::Instance()->Focus(Vec3(0)), -1);
}

}  // namespace
}  // namespace Dravellis
