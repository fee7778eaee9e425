#include <gmock/gmock.h>

#include "engine/drawing/Camera.h"
#include "engine/drawing/Sprite.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Pointer.h"
#include "engine/physics/Physics.h"
#include "engine/scene/World.h"
#include "tests/support/Calls.h"

namespace engine {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

std::function<void(const std::string& call, PointerEvent&)> deed;

// Notes the events that it gets, as "Button click".
class Notes : public Component {
  SCENE(Notes, Component)
 protected:
  void Note(const char* what, PointerEvent& event) {
    calls.push_back(name() + " " + what);
    if (deed) deed(calls.back(), event);
  }
};
struct Presses : Notes, IPointerDown, IPointerUp {
  void OnPointerDown(PointerEvent& event) override { Note("down", event); }
  void OnPointerUp(PointerEvent& event) override { Note("up", event); }
};
struct Clicks : Notes, IPointerClick {
  void OnPointerClick(PointerEvent& event) override {
    Note(event.dragging ? "click after drag" : "click", event);
  }
};
struct Drags : Notes, IBeginDrag, IDrag, IEndDrag {
  void OnBeginDrag(PointerEvent& event) override { Note("begin drag", event); }
  void OnDrag(PointerEvent& event) override { Note("drag", event); }
  void OnEndDrag(PointerEvent& event) override { Note("end drag", event); }
};

struct Scrolls : Drags, IGivesWay {};

// A list with a button in it, 100 pixels to a unit: the list covers x from -2 to 2, the button from
// -0.5 to 0.5.
class PointerTest : public testing::Test {
 protected:
  PointerTest() {
    Screen::SetSize(1600, 1000);
    SceneObject::Make("Camera").Add<Camera>();
    list.Add<Drags>();
    list.Add<BoxCollider>().SetSize({4, 4});
    button.Add<Presses>();
    button.Add<Clicks>();
    button.Add<BoxCollider>();
    Frame();
  }

  static void Frame() { World::Get().Frame(0.02f); }
  // Points are pixels from the middle of the screen.
  static void Press(Vec2 at, int finger = 0) {
    Fingers::Press(finger, Vec2(800, 500) + at);
    Frame();
  }
  static void Move(Vec2 to, int finger = 0) {
    Fingers::MoveTo(finger, Vec2(800, 500) + to);
    Frame();
  }
  static void Lift(int finger = 0) {
    Fingers::Lift(finger);
    Frame();
  }

  SceneObject& list = SceneObject::Make("List");
  SceneObject& button = SceneObject::Make("Button", &list);
};

TEST_F(PointerTest, ADragThatBeginsOnAButtonMovesTheListAroundIt) {
  Press({0, 0});
  Move({7, 0});
  EXPECT_THAT(Taken(), ElementsAre("Button down"));
  Move({8, 0});
  Move({300, 0});
  EXPECT_THAT(Taken(), ElementsAre("List begin drag", "List drag", "List drag"));
  Lift();
  EXPECT_THAT(Taken(), ElementsAre("Button up", "List end drag"));
}

TEST_F(PointerTest, AReceiverEndsWhatItClearsOrSwitchesOff) {
  struct {
    const char* at;
    std::function<void(PointerEvent&)> deed;
    std::vector<std::string> after;  // that call
  } const cases[] = {
      {"Button down",
       [](PointerEvent& event) { event.pressedBy = nullptr; },
       {"List begin drag", "List drag", "List end drag"}},
      {"Button down", [](PointerEvent& event) { event.draggedBy = nullptr; }, {"Button up"}},
      {"List begin drag", [](PointerEvent& event) { event.draggedBy = nullptr; }, {"Button up"}},
      {"Button up", [](PointerEvent& event) { event.draggedBy = nullptr; }, {}},
      {"Button down",
       [&](PointerEvent&) { button.Get<Presses>()->SetEnabled(false); },
       {"List begin drag", "List drag", "List end drag"}},
      {"Button down",
       [&](PointerEvent&) { button.SetActive(false); },
       {"List begin drag", "List drag", "List end drag"}},
      // The takers stay the same without their colliders.
      {"List begin drag",
       [&](PointerEvent&) {
         list.Get<Collider>()->SetEnabled(false);
         button.Get<Collider>()->SetEnabled(false);
       },
       {"List drag", "Button up", "List end drag"}},
      {"List drag", [&](PointerEvent&) { Destroy(*list.Get<Drags>()); }, {"Button up"}},
  };
  for (const auto& each : cases) {
    deed = [&](const std::string& call, PointerEvent& event) {
      if (call != each.at) return;
      calls.clear();
      each.deed(event);
    };
    Press({0, 0});
    Move({300, 0});
    Lift();
    EXPECT_EQ(Taken(), each.after) << each.at;
    deed = nullptr;
    button.SetActive(true);
    button.Get<Presses>()->SetEnabled(true);
    for (SceneObject* object : {&list, &button}) object->Get<Collider>()->SetEnabled(true);
  }
}

TEST_F(PointerTest, AClickNeedsTheSameThingUnderTheFinger) {
  SceneObject& lid = SceneObject::Make("Lid", &list);
  struct {
    const char* what;
    std::function<void()> meanwhile;
    std::vector<std::string> end;
  } const cases[] = {
      {"rests", [] {}, {"Button up", "Button click"}},
      {"trembles",
       [] { Move({30, 40}); },
       {"Button up", "Button click after drag", "List end drag"}},
      {"slides",
       [] { Move({60, 80}), Move({49, 0}); },
       {"Button up", "Button click after drag", "List end drag"}},
      {"drags the list", [] { Move({60, 81}), Move({49, 0}); }, {"Button up", "List end drag"}},
      {"is left by it",
       [&] { button.transform().SetPosition(Vec2(0.9f, 0)); },
       {"Button up", "Button click"}},
      {"finds nothing", [&] { button.Get<Collider>()->SetEnabled(false); }, {"Button up"}},
      {"is covered", [&] { lid.Add<Clicks>(), lid.Add<BoxCollider>(); }, {"Button up"}},
  };
  for (const auto& each : cases) {
    button.Get<Collider>()->SetEnabled(true);
    button.transform().SetPosition(Vec2(0));
    Press({0, 0});
    each.meanwhile();
    Taken();
    Lift();
    EXPECT_EQ(Taken(), each.end) << each.what;
  }
}

TEST_F(PointerTest, ASecondPressTapsOnNothingButCanDrag) {
  Press({0, 0});
  Fingers::ExpectSecondPress();
  Lift();
  EXPECT_THAT(Taken(), ElementsAre("Button down", "Button up", "Button click"));
  Press({40, 0});
  Lift();
  EXPECT_THAT(Taken(), ElementsAre("Button down", "Button up"));
  Press({0, 0});
  Move({300, 0});
  Lift();
  EXPECT_THAT(Taken(), Contains("List drag"));
  for (int frame = 0; frame < 50; ++frame) Frame();
  Press({0, 0});
  Move({300, 0});
  Move({0, 0});
  Fingers::ExpectSecondPress();  // who has carried something there doesn't press twice
  Lift();
  Taken();
  Press({0, 0});
  Lift();
  EXPECT_THAT(Taken(), Contains("Button click"));
  list.Get<Drags>()->SetEnabled(false);
  Press({0, 0});
  Move({300, 0});
  Fingers::ExpectSecondPress();  // but who has slid may begin there again
  Lift();
  Taken();
  Press({0, 0});
  Lift();
  EXPECT_THAT(Taken(), ElementsAre("Button down", "Button up"));
  for (int frame = 0; frame < 50; ++frame) Frame();
  Press({300, 0});
  Fingers::ExpectSecondPress();  // or where the finger comes to rest later
  Move({0, 0});
  Lift();
  Taken();
  Press({0, 0});
  Lift();
  EXPECT_THAT(Taken(), ElementsAre("Button down", "Button up"));
}

TEST_F(PointerTest, WhereNothingCanBeDraggedAPressMaySlideAnyWay) {
  list.Get<Drags>()->SetEnabled(false);
  for (const bool backOnIt : {true, false}) {
    Press({-49, 0});
    Move({700, 0});
    if (backOnIt) Move({49, 0});
    Taken();
    Lift();
    EXPECT_EQ(Taken().size(), backOnIt ? 2 : 1);  // it is let go, and clicked
  }
}

TEST_F(PointerTest, TheTopmostIsUnderTheFinger) {
  auto name = [] {
    const auto object = Fingers::ObjectAt({800, 500});
    return object ? object->name() : "nothing";
  };
  auto cover = [](const std::string& name, int order) -> SceneObject& {
    SceneObject& object = SceneObject::Make(name);
    object.Add<BoxCollider>();
    object.Add<SpriteRenderer>().SetOrder(order);
    return object;
  };
  button.Add<SpriteRenderer>().SetOrder(5);
  SceneObject& above = cover("Above", 6);
  cover("Below", 4);
  cover("Hint", 9).SetLayer(2);
  EXPECT_EQ(name(), "Above");
  above.SetActive(false);
  EXPECT_EQ(name(), "Button");

  SceneObject& canvas = SceneObject::MakeRect("Canvas");
  canvas.Add<Canvas>();
  SceneObject& panel = SceneObject::MakeRect("Panel", &canvas);
  Image& image = panel.Add<Image>();
  Frame();
  EXPECT_EQ(name(), "Button");
  image.SetBlocksFingers(true);
  image.SetColour({1, 1, 1, 0});
  EXPECT_EQ(name(), "Panel");
  image.SetBlocksFingers(false);
  panel.Add<Clicks>();
  EXPECT_EQ(name(), "Panel");
  Press({0, 0});
  EXPECT_TRUE(Fingers::OverInterface());
  canvas.Add<CanvasGroup>().SetBlocksFingers(false);
  EXPECT_FALSE(Fingers::OverInterface());
  EXPECT_EQ(name(), "Button");
}

TEST_F(PointerTest, FurtherFingersCountOnlyWhileTheyMay) {
  for (bool several : {true, false}) {
    Fingers::SetSeveral(several);
    Press({150, 0}, 1);
    Press({0, 0}, 2);
    EXPECT_EQ(Fingers::Count(), several ? 2 : 1);
    EXPECT_EQ(Fingers::Position(), Vec2(950, 500));
    Lift(2);
    Lift(1);
    Frame();
    EXPECT_EQ(Fingers::Count(), 0);
    if (several) {
      EXPECT_THAT(Taken(), ElementsAre("Button down", "Button up", "Button click"));
    } else {
      EXPECT_THAT(Taken(), IsEmpty());
    }
  }
}

// Small children hold the glass with one hand and play with the other.
TEST_F(PointerTest, AThumbThatDoesNothingGivesWayToTheNextFinger) {
  Fingers::SetSeveral(false);
  auto place = [](const char* name, Vec2 at) -> SceneObject& {
    SceneObject& object = SceneObject::Make(name);
    object.Add<BoxCollider>();
    object.transform().SetPosition(at);
    return object;
  };
  SceneObject& lamp = place("Lamp", {6, 0});
  lamp.Add<Presses>();
  lamp.Add<Clicks>();
  place("Bell", {-6, 0}).Add<Clicks>();
  place("View", {0, -4}).Add<Scrolls>();
  int gestures = 0;
  Fingers::Tapped() += {&lamp, [&] { ++gestures; }};
  Fingers::Swiped() += {&lamp, [&] { ++gestures; }};

  constexpr Vec2 kNothing{-600, 400}, kBell{-600, 0}, kView{0, -400}, kList{150, 0}, kButton{0, 0};
  const struct {
    const char* what;
    Vec2 thumb, slides;
    float rests;  // seconds
    std::vector<std::string> end;
    bool plays;  // the other finger
  } cases[] = {
      {"on nothing", kNothing, {0, 0}, 0, {}, true},
      {"to and fro on nothing", kNothing, {300, 0}, 0, {}, true},
      {"a tap", kBell, {0, 0}, 0.5f, {}, false},
      {"on a bell", kBell, {0, 0}, 1.1f, {}, true},
      {"on the view", kView, {0, 0}, 0, {}, true},
      {"moves the view", kView, {300, 0}, 0, {"View end drag"}, true},
      {"has moved the view", kView, {300, 0}, 1.1f, {"View end drag"}, true},
      {"on what can be carried", kList, {0, 0}, 5, {}, false},
      {"carries", kList, {300, 0}, 5, {}, false},
      {"holds a button", kButton, {0, 0}, 5, {}, false},
  };
  for (const auto& each : cases) {
    Press(each.thumb, 1);
    if (each.slides != Vec2(0)) Move(each.thumb + each.slides, 1);
    for (float passed = 0; passed < each.rests; passed += 0.02f) Frame();
    EXPECT_EQ(Fingers::AtPlay(), !each.plays || each.rests < 1) << each.what;
    Taken();
    gestures = 0;

    std::string seen;  // frame by frame
    Fingers::Press(2, {1400, 500});
    Fingers::Lift(2);
    for (int frame = 0; frame < 4; ++frame) {
      Frame();
      seen += Fingers::Count() == 0 ? "none " : EnumName(Fingers::Phase()) + " ";
    }
    std::vector<std::string> told = each.end;
    if (each.plays) {
      EXPECT_EQ(seen, "Ended none Began Ended ") << each.what;
      told.insert(told.end(), {"Lamp down", "Lamp up", "Lamp click"});
    }
    EXPECT_EQ(Taken(), told) << each.what;
    EXPECT_EQ(gestures, each.plays) << each.what;

    // What it does later counts for nothing.
    if (each.plays) Move({0, 0}, 1);
    Lift(1);
    Frame();
    if (each.plays) {
      EXPECT_THAT(Taken(), IsEmpty()) << each.what;
    }
    EXPECT_EQ(Fingers::Count(), 0) << each.what;
    Taken();
  }
}

// As a tool whose turn has come, over a bell that the finger has pressed.
TEST_F(PointerTest, WhatIsTakenLaterIsHeldAsIfItHadBeenPressed) {
  Fingers::SetSeveral(false);
  SceneObject &bell = SceneObject::Make("Bell"), &tool = SceneObject::Make("Tool");
  bell.Add<BoxCollider>();
  bell.Add<Clicks>();
  bell.transform().SetPosition({-6, 0});
  tool.Add<Drags>();
  tool.Add<Presses>();
  Press({-600, 0}, 1);
  Fingers::Take(tool);
  Press({0, 0}, 2);
  EXPECT_THAT(Taken(), ElementsAre("Tool down"));
}

TEST_F(PointerTest, WhereOneFingerCountsNoTwoAreSeenAtOnce) {
  Fingers::SetSeveral(false);
  Press({-600, 400}, 2);
  Lift(2);
  Frame();
  Frame();
  Fingers::Press(1, {200, 900});
  Fingers::Press(2, {800, 500});
  for (int frame = 0; frame < 4; ++frame) {
    Frame();
    EXPECT_LE(Fingers::Count(), 1);
  }
  EXPECT_THAT(Taken(), ElementsAre("Button down"));
}

TEST_F(PointerTest, TheShortestTapIsSeenFromItsBeginningToItsEnd) {
  Fingers::Press(0, {800, 500});
  Fingers::Lift(0);
  Frame();
  EXPECT_EQ(Fingers::Phase(), FingerPhase::Began);
  Frame();
  EXPECT_EQ(Fingers::Phase(), FingerPhase::Ended);
  EXPECT_EQ(Fingers::Count(), 1);
  Frame();
  EXPECT_EQ(Fingers::Count(), 0);
  EXPECT_THAT(Taken(), ElementsAre("Button down", "Button up", "Button click"));

  Keys::Press(Key::Escape);
  Frame();
  EXPECT_TRUE(Keys::WentDown(Key::Escape));
  Frame();
  EXPECT_FALSE(Keys::WentDown(Key::Escape));
}

TEST_F(PointerTest, WhatIsCarriedStaysWithAFingerThatTheGlassLosesForAMoment) {
  Fingers::ForgiveGaps(0.1f);
  for (const bool isBack : {true, false}) {
    Press({-200, 0});
    Move({0, 0});
    Lift();
    Frame();
    if (isBack) Press({50, 0});
    EXPECT_THAT(Taken(), Not(Contains("List end drag")));
    if (isBack) Lift();
    for (int i = 0; i < 5; ++i) Frame();
    EXPECT_THAT(Taken(), Contains("List end drag"));
  }
  Fingers::ForgiveGaps(0);
}

TEST_F(PointerTest, AMouseLetsGoAtOnce) {
  Fingers::ForgiveGaps(0.1f);
  Fingers::Press(0, {600, 500}, true);
  Frame();
  Move({0, 0});
  Lift();
  EXPECT_THAT(Taken(), Contains("List end drag"));
  Fingers::ForgiveGaps(0);
}

TEST_F(PointerTest, APressOnAnotherThingIsTheLostFingerOnlyOnItsWay) {
  using Calls = std::vector<std::string>;
  Fingers::ForgiveGaps(0.1f);
  for (const bool isOnItsWay : {true, false}) {
    Press(isOnItsWay ? Vec2(-199, -50) : Vec2(-150, -199));
    Move(isOnItsWay ? Vec2(-95, -20) : Vec2(-150, 0));
    Lift();
    Taken();
    Press({10, 0});
    EXPECT_EQ(Taken(), isOnItsWay ? Calls{"List drag"} : (Calls{"List end drag", "Button down"}));
    Lift();
    for (int i = 0; i < 5; ++i) Frame();
    EXPECT_EQ(Taken(), isOnItsWay ? Calls{"List end drag"} : (Calls{"Button up", "Button click"}));
  }
  Fingers::ForgiveGaps(0);
}

TEST_F(PointerTest, AnotherFingerIsHeardWhileTheLiftOfWhatWasCarriedWaits) {
  Fingers::SetSeveral(false);
  Fingers::ForgiveGaps(0.1f);
  Press({-200, 0}, 1);
  Move({0, 0}, 1);
  Lift(1);
  Press({0, 0});
  Lift();
  bool begins = false;
  for (int i = 0; i < 8; ++i) {
    Frame();
    begins |= Fingers::Phase() == FingerPhase::Began;
  }
  EXPECT_TRUE(begins);
  EXPECT_THAT(Taken(), Contains("Button click"));
  Fingers::ForgiveGaps(0);
  Fingers::SetSeveral(true);
}

// The window gives it the number that has just become free.
TEST_F(PointerTest, AnotherFingerIsSeenToBeginAlsoIfItHasTheSameNumber) {
  Fingers::SetSeveral(false);
  Fingers::ForgiveGaps(0.1f);
  Press({-150, 0});
  Move({-300, 0});
  Lift();
  Fingers::Press(0, {800, 500});
  bool none = false, begins = false;
  for (int i = 0; i < 4; ++i) {
    Frame();
    none |= Fingers::Count() == 0;
    begins |= none && Fingers::Phase() == FingerPhase::Began;
  }
  EXPECT_TRUE(begins);
  Fingers::ForgiveGaps(0);
  Lift();
  EXPECT_THAT(Taken(), Contains("Button click"));
  Fingers::SetSeveral(true);
}

TEST_F(PointerTest, FingersAreFoundByTheirNumbers) {
  Fingers::SetSeveral(true);
  Press({0, 0});
  Press({100, 0}, 3);
  Lift();
  EXPECT_EQ(Fingers::Numbered(0)->phase, FingerPhase::Ended);
  Move({200, 0}, 3);
  EXPECT_FALSE(Fingers::Numbered(0));
  EXPECT_EQ(Fingers::Numbered(3)->position, Vec2(1000, 500));
}

TEST_F(PointerTest, TapsAndSwipesAreToldWhereverTheyHappen) {
  std::string told;
  Fingers::Tapped() += {&list, [&](const PointerEvent& finger) {
                          told += Join("tap ", static_cast<int>(finger.position.x));
                        }};
  Fingers::Swiped() += {&list, [&](SwipeDirection way) { told += EnumName(way); }};
  const std::pair<std::vector<Vec2>, const char*> gestures[] = {
      {{{0, 0}}, "tap 800"},          {{{600, 0}, {630, 0}}, "tap 1430"},
      {{{0, 0}, {20, 200}}, "Up"},    {{{600, 0}, {450, -200}}, "DownLeft"},
      {{{0, 0}, {-200, -1}}, "Left"}, {{{0, 0}, {200, 0}, {10, 0}}, ""},
  };
  for (const auto& [way, gesture] : gestures) {
    Press(way.front());
    for (Vec2 point : way) Move(point);
    Lift();
    EXPECT_EQ(std::exchange(told, ""), gesture);
  }
}

}  // namespace
}  // namespace engine
