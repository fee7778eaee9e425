#include "Game/Scripts/DraggDropSystem/Takers.h"
#include "tests/support/Play.h"

namespace DragDropSystem {

class Splinter : public Component, public ICanBeTaken {
  SCENE(Splinter, Component)

 public:
  void Taken(Transform& point, float durationMove) override {
    ++taken;
    transform().SetParent(point);
    LocalMoveTo(transform(), Vec3(0), durationMove);
  }
  int taken = 0;
};

namespace {

class Tools : public testing::Test {
 protected:
  static Vec2 PlaceOf(const char* name) { return FindObject(name)->transform().position(); }
  static bool IsAt(const char* thing, Vec2 place) {
    return Distance(PlaceOf(thing), place) < 0.01f;
  }

  Play play{"Tools"};
  Object _owner;
};

TEST_F(Tools, CatchOneThing) {
  play.Drag("Tweezers", Vec2(0, 2.5f));
  EXPECT_EQ(FindObject("Splinter")->Get<Splinter>()->taken, 1);
  EXPECT_EQ(FindObject("SecondSplinter")->Get<Splinter>()->taken, 0);
  play.Wait(0.1f);
  EXPECT_TRUE(IsAt("Splinter", PlaceOf("Tweezers")));
}

TEST_F(Tools, PlacesAreFilledInOrder) {
  int all = 0;
  FindObject("Tray")->Get<DropSlotPoints>()->AllItemDelivered += {&_owner, [&] { ++all; }};
  const Vec2 home = PlaceOf("Ring");
  for (const char* thing : {"Cube", "Ball", "Ring"}) {
    play.Drag(thing, "Tray");
    play.Wait(0.3f);
    EXPECT_EQ(all, thing == std::string("Cube") ? 0 : 1);
  }
  EXPECT_TRUE(IsAt("Cube", PlaceOf("First")));
  EXPECT_TRUE(IsAt("Ball", PlaceOf("Second")));
  EXPECT_TRUE(IsAt("Ring", home));
}

TEST_F(Tools, AnswerTheFingerAndComeToRest) {
  const auto scaleOf = [](const char* name) {
    return FindObject(name)->transform().localScale().x;
  };
  const auto lit = [] { return FindObject("Light")->Get<SpriteRenderer>()->enabled(); };
  EXPECT_FALSE(lit());
  play.Press("Switch");
  play.Wait(0.4f);
  EXPECT_TRUE(lit());
  EXPECT_GT(scaleOf("Lamp"), 1.05f);
  EXPECT_GT(scaleOf("Switch"), 1.05f);
  play.Lift();
  EXPECT_FALSE(lit());
  play.Wait(1);
  EXPECT_EQ(scaleOf("Lamp"), 1);
  EXPECT_EQ(scaleOf("Switch"), 1);
  play.Hold("Switch", 0.1f);
  play.Wait(2.1f);
  EXPECT_TRUE(IsAt("Switch", Vec2(-2, -3))) << "back where it belongs";

  play.Press("Switch");
  play.Wait(0.4f);
  FindObject("Lamp")->SetActive(false);
  play.Wait(0.5f);
  EXPECT_EQ(scaleOf("Lamp"), 1) << "switched off, it stops pulsing";
  play.Lift();
}

}  // namespace
}  // namespace DragDropSystem
