#include "Game/Scripts/Fennik/CameraFitSprite.h"
#include "Game/Scripts/Fennik/DragNDrop2D.h"
#include "Game/Scripts/Fennik/SwipePages.h"
#include "tests/Game/Dravellis/Stage.h"
#include "tests/support/Given.h"

namespace Fennik {
namespace {

class Pages : public Dravellis::Stage {
 protected:
  Pages() : Stage("Pages") {}
  // Slowly at the end, so that nothing glides on.
  void Pull(Vec2 from, Vec2 to) {
    play.Press(from);
    play.MoveTo(to);
    play.Wait(1);
    play.Lift();
    play.Wait(3);
  }
  static float ScaleOf(const char* page) { return The<Transform>(page).localScale().x; }

  Slider& bar = The<Slider>("Bar");
};

TEST_F(Pages, ComeToRestOnTheNearestOne) {
  Pull({2, 0}, {0, 0});
  EXPECT_NEAR(bar.value(), 0, 0.011f);
  Pull({3, 0}, {-3, 0});
  EXPECT_NEAR(bar.value(), 0.5f, 0.011f);
  EXPECT_NEAR(ScaleOf("Second"), 1, 0.011f);
  EXPECT_NEAR(ScaleOf("First"), 0.5f, 0.011f);
  EXPECT_EQ(The<RectTransform>("List").anchoredPosition(), Vec2(0));

  const auto knobs = FindObject("Knobs")->children();
  play.Tap(*knobs[2]);
  play.Hold(Vec2(0, 0), 0.2f);
  play.Wait(3);
  EXPECT_NEAR(bar.value(), 1, 0.011f);
  EXPECT_EQ(knobs[2]->Get<Image>()->picture()->name(), "Star");
  EXPECT_EQ(knobs[1]->Get<Image>()->picture()->name(), "Heart");

  play.Press(Vec2(0, 0));
  bar.Set(0.25f);
  play.Wait(0.1f);
  play.Lift();
  play.Wait(3);
  EXPECT_NEAR(bar.value(), 0.5f, 0.011f) << "from right between two";
}

TEST_F(Pages, LetAListOnThemScrollTheOtherWay) {
  Pull({0, -1.5f}, {0.5f, 1.5f});
  EXPECT_GT(The<RectTransform>("List").anchoredPosition().y, 200);
  EXPECT_EQ(bar.value(), 0);
}

TEST_F(Pages, SnapWithoutKnobsToo) {
  The<SwipeLayout>("Pages").SetEnabled(false);
  The<Transform>("Second").SetLocalScale(1);
  Given<SwipeSnapping>(*FindObject("Pages"), {{"scrollbar", "Bar"}});
  Pull({3, 0}, {-3, 0});
  EXPECT_NEAR(bar.value(), 0.5f, 0.001f);
  EXPECT_NEAR(ScaleOf("Second"), 1, 0.001f);
  EXPECT_NEAR(ScaleOf("Third"), 0.8f, 0.001f);
}

using Fruit = Pages;

TEST_F(Fruit, FliesToTheFingerAndBackOrToItsTarget) {
  auto& apple = The<DragNDrop2D>("Apple");
  Hear(DragNDrop2D::OnBeginDragStatic, "taken");
  Hear(apple.OnPointerUpEvent, "lifted");
  Hear(apple.OnEndDrag, "back");
  Hear(apple.OnMovementToTargetComplete, "there");
  play.Press("Apple");
  play.MoveTo(Vec2(0, 3), 0.6f);
  EXPECT_TRUE(IsAt("Apple", {0, 3.5f}));
  Fingers::Press(1, play.ScreenPoint("Pear"));
  The<DragNDrop2D>("Pear").MoveToTarget();
  play.MoveTo(Vec2(2, 3));
  EXPECT_TRUE(IsAt("Apple", {2, 3.5f}));
  Fingers::Lift(1);
  play.Lift();
  play.Wait(0.6f);
  EXPECT_TRUE(IsAt("Apple", {-6, 4}));
  EXPECT_EQ(Heard(), "taken lifted back");

  play.Press("Apple");
  apple.MoveToTarget();
  play.Lift();
  play.Wait(0.6f);
  EXPECT_TRUE(IsAt("Apple", {6, 4}));
  EXPECT_EQ(Heard(), "taken there");

  play.Press("Apple");
  play.Wait(0.6f);
  apple.SetEnabled(false);
  play.Lift();
  play.Tap("Pear");
  EXPECT_EQ(Heard(), "taken taken");
}

TEST_F(Fruit, StaysWithinReachWhereItIsLetGo) {
  The<DragNDrop2D>("Pear").BackToDefaultPosition = false;
  play.Press("Pear");
  play.MoveTo(Vec2(0, -5), 0.6f);
  play.Lift();
  play.Wait(1);
  EXPECT_GT(play.PlaceOf("Pear").y, -4.5f);
}

TEST(CameraFitSprite, FillsTheScreenWithABackground) {
  Play play("Pages");
  Screen::SetSize(1600, 900);
  Given<SpriteRenderer>(SceneObject::Make("Wall"), {{"tiling", "Tiled"}, {"size", {8, 6}}});
  for (const auto& [fit, size] :
       {std::pair("Vertical", 3.0f), {"Full", 2.25f}, {"Horizontal", 2.25f}}) {
    Given<CameraFitSprite>(Camera::Main()->object(), {{"Sprite", "Wall"}, {"FitType", fit}});
    EXPECT_FLOAT_EQ(Camera::Main()->size(), size) << fit;
  }
}

}  // namespace
}  // namespace Fennik
