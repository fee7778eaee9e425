#include <gmock/gmock.h>

#include "Game/Scripts/Extensions/Extensions.h"
#include "tests/support/Play.h"

namespace {

using testing::ElementsAre;
using testing::UnorderedElementsAre;
using List = std::vector<int>;

TEST(Extensions, ListsStayAsTheyAre) {
  const List list{1, 2, 1, 3};
  EXPECT_THAT(Extensions::Except(list, 1), ElementsAre(2, 3));
  EXPECT_THAT(Extensions::Except(list, List{2, 3}), ElementsAre(1, 1));
  EXPECT_THAT(Extensions::Flip(list), ElementsAre(3, 1, 2, 1));
  EXPECT_THAT(Extensions::Shuffle(list), UnorderedElementsAre(1, 1, 2, 3));
  EXPECT_EQ(Extensions::RandomOne(List{}), 0);
  const std::vector<const int*> gaps{nullptr, list.data(), nullptr};
  EXPECT_THAT(Extensions::ClearNulls(gaps), ElementsAre(list.data()));
  EXPECT_THAT(list, ElementsAre(1, 2, 1, 3));
}

TEST(Extensions, SomeComeLast) {
  for (int i = 0; i < 20; ++i) {
    const List one = Fennik::Randomize(List{1, 2, 3, 2}, 2);
    EXPECT_EQ(one.back(), 2);
    EXPECT_THAT(one, UnorderedElementsAre(1, 2, 3));
    const List two = Fennik::Randomize(List{1, 2, 3, 1}, List{4, 3});
    EXPECT_THAT(List(two.begin() + 2, two.end()), ElementsAre(4, 3));
    EXPECT_THAT(two, UnorderedElementsAre(1, 2, 3, 4));
    EXPECT_GE(std::abs(AdvancedRandom::Range(2, 1)), 1);
  }
}

TEST(Extensions, NumbersInNames) {
  for (const auto& [name, number] : std::map<std::string, int>{
           {"Slot (12)", 12}, {"Slot( 3 )", 3}, {"Slot", 0}, {"Slot(3)b", 0}, {"7", 7}, {"(", 0}}) {
    EXPECT_EQ(Extensions::GetNumberFromName(name), number) << name;
  }
}

TEST(Extensions, TheEdgeOfTheViewIsOutside) {
  Play play("Empty");
  SceneObject& eye = SceneObject::Make("Camera");
  eye.Add<Camera>();
  Transform& thing = SceneObject::Make("Thing").transform();
  for (const auto& [y, visible] : std::map<float, bool>{{4.9f, true}, {5, false}, {-5, false}}) {
    thing.SetPosition(Vec3(0, y, 0));
    EXPECT_EQ(Extensions::IsVisible(thing), visible) << y;
  }
}

TEST(Extensions, AnyFingerCanBeOverTheInterface) {
  Play play("MainMenu");
  Fingers::Press(0, play.ScreenPoint(Vec2(-7, -4)));
  play.Wait(0.1f);
  EXPECT_FALSE(Extensions::IsPointerOverUI());
  Fingers::Press(1, play.ScreenPoint("Settings"));
  play.Wait(0.1f);
  EXPECT_TRUE(Extensions::IsPointerOverUI());
  EXPECT_FALSE(Extensions::IsPointerOverUIObject());
}

}  // namespace
