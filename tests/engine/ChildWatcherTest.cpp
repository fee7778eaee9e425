#include <gtest/gtest.h>

#include "engine/scene/ChildWatcher.h"
#include "engine/scene/Transform.h"
#include "tests/support/Frames.h"

namespace engine {
namespace {

TEST(ChildWatcher, TellsOfItsOwnChildrenOnly) {
  SceneObject& row = SceneObject::Make("Row");
  SceneObject& cat = SceneObject::Make("Cat", &row);
  SceneObject& frog = SceneObject::Make("Frog");
  int told = 0;
  row.Add<ChildWatcher>().OnChildrenChanged += {&row, [&] { ++told; }};
  auto Told = [&] {
    Frames(2);
    return std::exchange(told, 0);
  };
  EXPECT_EQ(Told(), 0);
  SceneObject::Make("Hat", &cat);
  EXPECT_EQ(Told(), 0);
  frog.transform().SetParent(&row);
  EXPECT_EQ(Told(), 1);
  frog.SetSiblingIndex(0);
  EXPECT_EQ(Told(), 1);
  Destroy(cat);
  EXPECT_EQ(Told(), 1);
}

}  // namespace
}  // namespace engine
