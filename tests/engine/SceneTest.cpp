#include <gmock/gmock.h>

#include "engine/base/Resources.h"
#include "engine/base/Time.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Transform.h"
#include "engine/scene/World.h"
#include "tests/support/Errors.h"
#include "tests/support/Frames.h"

namespace engine {
namespace {

using testing::ElementsAre;

std::vector<std::string> calls;

// Notes each call that it gets, and can do something else in one of them.
class Witness : public Component {
  SCENE(Witness, Component, _friend, _at, _sizes, OnRung, Ring, Tell)

 public:
  Ref<Witness> _friend;
  std::string _at;  // the call in which it acts
  std::vector<Vec2> _sizes;
  Event<> OnRung;
  std::function<void()> act;

  void Ring() { Note("ring"); }
  void Tell(std::string what) { Note(what); }

 private:
  void Note(const std::string& call) {
    calls.push_back(name() + " " + call);
    if (act && call == _at) std::exchange(act, nullptr)();
  }
  void OnCreated() override { Note("created"); }
  void OnEnabled() override { Note("enabled"); }
  void OnStarted() override { Note("started"); }
  void OnDisabled() override { Note("disabled"); }
  void OnDestroyed() override { Note("destroyed"); }
  void OnFrame() override { Note("frame"); }
};

Witness& Make(const std::string& name, SceneObject* parent = nullptr) {
  return SceneObject::Make(name, parent).Add<Witness>();
}

std::vector<std::string> Taken() { return std::exchange(calls, {}); }

TEST(Life, AllAreCreatedAndEnabledBeforeAnyStarts) {
  SceneObject& parent = SceneObject::Make("Parent");
  parent.SetActive(false);
  Make("A", &parent);
  Make("B", &parent);
  EXPECT_THAT(Taken(), ElementsAre());
  parent.SetActive(true);
  EXPECT_THAT(Taken(), ElementsAre("A created", "B created", "A enabled", "B enabled"));
  Frames(1);
  EXPECT_THAT(Taken(), ElementsAre("A started", "B started", "A frame", "B frame"));
  parent.SetActive(false);
  parent.SetActive(true);
  Destroy(parent);
  EXPECT_THAT(Taken(), ElementsAre("A disabled", "B disabled", "A enabled", "B enabled"));
  Frames(1);
  EXPECT_THAT(Taken(), ElementsAre("A frame", "B frame", "A disabled", "B disabled", "A destroyed",
                                   "B destroyed"));
}

TEST(Life, ASwitchedOffComponentIsCreatedAndStartsWhenItIsSwitchedOn) {
  Witness& witness = Make("A");
  witness.SetEnabled(false);
  Taken();
  Frames(1);
  EXPECT_THAT(Taken(), ElementsAre());
  witness.SetEnabled(true);
  Frames(1);
  EXPECT_THAT(Taken(), ElementsAre("A enabled", "A started", "A frame"));
}

TEST(Life, AnyCallMaySwitchOffOrDestroyItsOwnObjectAndItsNeighbours) {
  for (const char* call : {"created", "enabled", "started", "frame", "disabled"}) {
    for (int deed = 0; deed < 4; ++deed) {
      SceneObject& parent = SceneObject::Make("Parent");
      parent.SetActive(false);
      Witness& a = Make("A", &parent);
      Witness& b = Make("B", &parent);
      a._at = call;
      a.act = [&, deed] {
        if (deed == 0) a.object().SetActive(false);
        if (deed == 1) Destroy(a.object());
        if (deed == 2) Destroy(b);
        if (deed == 3) SceneObject::Make("C", &parent).Add<Witness>();
      };
      parent.SetActive(true);
      Frames(2);
      parent.SetActive(false);
      Frames(1);
      Destroy(parent);
      Frames(1);
    }
  }
  EXPECT_THAT(TopObjects(), ElementsAre());
}

TEST(Refs, ADestroyedObjectStaysWholeUntilTheFrameEnds) {
  Ref<Witness> ref = Make("A");
  Ref<Witness> same = ref;
  Destroy(ref->object());
  EXPECT_EQ(ref->name(), "A");
  Frames(1);
  EXPECT_FALSE(ref);
  EXPECT_EQ(ref, nullptr);
  EXPECT_EQ(ref, same);
  EXPECT_THROW(ref->Ring(), NoneError);
}

TEST(Copies, KeepSceneValuesAndTheReferencesAmongThem) {
  SceneObject& original = SceneObject::Make("Original");
  Witness& a = Make("A", &original);
  Witness& b = Make("B", &original);
  Witness& outside = Make("Outside");
  a._friend = b;
  b._friend = outside;
  a._sizes = {{1, 2}};
  b.transform().SetLocalPosition({1, 2, 3});

  SceneObject& copy = Copy(original);
  const auto copyOfA = copy.Child("A")->Get<Witness>();
  EXPECT_EQ(copyOfA->_friend, copy.Child("B")->Get<Witness>());
  EXPECT_EQ(copyOfA->_friend->_friend, &outside);
  EXPECT_EQ(copyOfA->_sizes, a._sizes);
  EXPECT_EQ(copyOfA->_friend->transform().position(), Vec3(1, 2, 3));
}

TEST(Events, AreWalkedAsTheyWereWhenRaisingBegan) {
  ExpectError("broken");
  Witness& a = Make("A");
  Witness& b = Make("B");
  Event<std::string> event;
  event += {&a, &Witness::Tell};
  event += {&b, &Witness::Tell};
  event += {&a, [&] { event += {&a, &Witness::Ring}; }};
  event += {&a, [] { throw std::runtime_error("broken"); }};
  event += {&b, [&](std::string what) { b.Tell(what + "!"); }};
  Taken();
  event("hi");
  EXPECT_THAT(Taken(), ElementsAre("A hi", "B hi", "B hi!"));
  event -= {&b, &Witness::Tell};
  Destroy(a.object());
  Frames(1);
  Taken();
  event("ho");
  EXPECT_THAT(Taken(), ElementsAre("B ho!"));
}

Routine Inner(int steps) {
  for (int i = 0; i < steps; ++i) {
    calls.push_back("inner");
    co_yield NextFrame();
  }
}
Routine Outer() {
  calls.push_back("begins");
  co_yield Inner(0);
  calls.push_back("goes on at once");
  co_yield Inner(1);
  co_yield Seconds(0.05f);
  calls.push_back("after 0.05 s");
  co_yield RoutineHandle();
  throw std::runtime_error("broken");
}

TEST(Routines, GoOnWhenWhatTheyWaitForIsOver) {
  ExpectError("broken");
  Witness& a = Make("A");
  Taken();
  auto run = a.StartRoutine(Outer());
  EXPECT_THAT(Taken(), ElementsAre("begins", "goes on at once", "inner"));
  a.SetEnabled(false);  // the object stays active: the routine goes on
  Taken();
  Frames(3);
  EXPECT_THAT(Taken(), ElementsAre());
  Frames(2);
  EXPECT_THAT(Taken(), ElementsAre("after 0.05 s"));
  EXPECT_FALSE(run.running());
  EXPECT_TRUE(run.failed());
}

TEST(Routines, EndWithTheirObjectsActivity) {
  Witness& a = Make("A");
  auto forever = []() -> Routine {
    while (true) co_yield NextFrame();
  };
  auto run = a.StartRoutine(forever());
  a.object().SetActive(false);
  a.object().SetActive(true);
  EXPECT_FALSE(run.running());
  auto endless = [](RoutineHandle over) -> Routine {
    while (true) co_yield over;  // over at once, each time
  };
  run = a.StartRoutine(endless(run));
  EXPECT_TRUE(run.running());
}

// Runs on another's account, as a job of the room's does for one of its things.
class Lodger : public Component {
 public:
  Routine Count(int& steps) {
    while (true) {
      ++steps;
      co_yield NextFrame();
    }
  }
};

TEST(Routines, OfAMemberFunctionEndWithTheirObjectWhoeverRunsThem) {
  Lodger& lodger = SceneObject::Make("Lodger").Add<Lodger>();
  int steps = 0;
  auto run = StartProgramRoutine(lodger.Count(steps));
  Destroy(lodger.object());
  Frames(3);
  EXPECT_EQ(steps, 2);
  EXPECT_FALSE(run.running());
}

TEST(Transforms, KeepTheirPlaceInTheWorldUnderTurnedAndMirroredParents) {
  SceneObject& parent = SceneObject::Make("Parent");
  Transform& child = SceneObject::Make("Child").transform();
  for (const Vec3 turn : {Vec3(0, 0, 30), Vec3(0, 180, 0), Vec3(0, 180, 300)}) {
    for (const Vec3 scale : {Vec3(1), Vec3(2, 2, 1), Vec3(0.5f, 0.5f, 0)}) {
      parent.transform().SetLocalPosition({3, -2, 1});
      parent.transform().SetLocalAngles(turn);
      parent.transform().SetLocalScale(scale);
      child.SetParent(nullptr, false);
      child.SetLocalPosition({1, 2, 1});
      child.SetLocalAngles({0, 0, 20});
      child.SetLocalScale(Vec3(1));
      child.SetParent(&parent);
      EXPECT_LT(Distance(Vec2(child.position()), Vec2(1, 2)), 1e-4f);
      EXPECT_LT(std::abs(ShortestTurn(child.angles().z, 20)), 0.01f) << turn.y << " " << turn.z;
      EXPECT_LT(std::abs(child.worldScale().x - 1), 1e-4f);
      EXPECT_GE(child.localAngles().y, 0);
    }
  }
}

TEST(SceneChanges, ComeAfterAFrameInWhichTheProgressCouldBeRead) {
  Resources::AddSceneRoot(HOSPITAL_DATA_ROOT "/tests/scenes");
  Witness& old = Make("Old");
  Witness& kept = Make("Kept");
  kept.object().KeepForever();
  old._at = "destroyed";
  old.act = [] { Make("Made while leaving"); };
  auto load = Scene::Load("Witnesses");
  ASSERT_TRUE(load);
  EXPECT_FALSE(Scene::Load("Nowhere"));
  Taken();
  Frames(1);
  EXPECT_FLOAT_EQ(load->progress(), 0.9f);
  load->activationAllowed = false;
  Frames(3);
  EXPECT_EQ(Scene::Active().name(), "");
  load->activationAllowed = true;
  Taken();
  Frames(1);
  EXPECT_TRUE(load->done());
  EXPECT_EQ(Scene::Active().name(), "Witnesses");
  EXPECT_THAT(Taken(),
              ElementsAre("Old disabled", "Old destroyed", "Made while leaving created",
                          "A created", "B created", "Made while leaving enabled", "A enabled",
                          "B enabled", "Made while leaving started", "A started", "B started",
                          "Kept frame", "Made while leaving frame", "A frame", "B frame"));
}

TEST(SceneData, SetsFieldsEventsAndReferencesAndReportsWhatIsWrong) {
  ExpectError("scene data: WrongWitnesses");
  Resources::AddSceneRoot(HOSPITAL_DATA_ROOT "/tests/scenes");
  ASSERT_TRUE(World::Get().OpenScene("Witnesses"));
  auto a = FindObject("A")->Get<Witness>();
  ASSERT_TRUE(a->_friend);
  EXPECT_EQ(a->_friend->object().Path(), "Shelf/B");
  EXPECT_THAT(a->_sizes, ElementsAre(Vec2(1, 2), Vec2(3, 4)));
  Taken();
  a->OnRung();
  EXPECT_THAT(Taken(), ElementsAre("B ring", "A hello"));
  EXPECT_EQ(SceneReport::All().size(), 0u);

  ASSERT_TRUE(World::Get().OpenScene("WrongWitnesses"));
  std::string reports;
  for (const std::string& report : SceneReport::All()) reports += report + "\n";
  for (const char* wrong : {"no component Wittness", "_nothing", "_friend: no such object",
                            "OnRung: the object has no such function", "_sizes[0]: not a list"}) {
    EXPECT_THAT(reports, testing::HasSubstr(wrong));
  }
  EXPECT_TRUE(FindObject("Still here"));
}

}  // namespace
}  // namespace engine
