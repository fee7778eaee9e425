#include <gmock/gmock.h>

#include <filesystem>

#include "engine/base/Resources.h"
#include "engine/base/Time.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SharedRecord.h"
#include "engine/scene/Transform.h"
#include "engine/scene/World.h"
#include "tests/support/Calls.h"
#include "tests/support/Errors.h"
#include "tests/support/Frames.h"

// Classes of one name, as two rooms and the global namespace may have them.
class Gate : public engine::Component {
  SCENE(Gate, Component)
};
namespace House::Hall {
class Gate : public engine::Component {
  SCENE(Gate, Component, _other)

 public:
  engine::Maybe<Component> _other;
};
}  // namespace House::Hall
namespace House::Ward {
class Gate : public engine::Component {
  SCENE(Gate, Component)
};
}  // namespace House::Ward

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// Notes each call that it gets, and can do something else in one of them.
class Witness : public Component {
  SCENE(Witness, Component, _friend, _at, _sizes, OnRung, Ring, Tell)

 public:
  Maybe<Witness> _friend;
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

class Lamp : public Component {
  SCENE(Lamp, Component, _switch, _shade)

  Ref<Component> _switch;
  Maybe<Component> _shade;
};

Witness& Make(const std::string& name, SceneObject* parent = nullptr) {
  return SceneObject::Make(name, parent).Add<Witness>();
}

// Writes a file below Game/ of a game that holds nothing else.
void Ship(const std::string& path, const std::string& content) {
  const std::string root = Folders::Persistent();
  setenv("HOSPITAL_DATA", root.c_str(), 1);
  const std::filesystem::path file = root + "/Game/" + path + ".json";
  std::filesystem::create_directories(file.parent_path());
  WriteFile(file, content);
}

// Opens a scene of that content; the result is what is reported of it.
std::string Opened(const std::string& content) {
  Ship("Scenes/Written", content);
  const size_t before = SceneReport::All().size();
  EXPECT_TRUE(World::Get().OpenScene("Written"));
  std::string reports;
  for (size_t i = before; i < SceneReport::All().size(); ++i)
    reports += SceneReport::All()[i] + "\n";
  return reports;
}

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

TEST(Life, WhatIsBeingRemovedGoesWholeWhateverItsLastCallsDo) {
  Ship("Scenes/Empty", "{}");
  for (const bool closing : {false, true}) {
    for (const char* call : {"disabled", "destroyed"}) {
      for (int deed = 0; deed < 5; ++deed) {
        SCOPED_TRACE(Join(closing ? "closing, " : "", call, ", deed ", deed));
        const Ref<Witness> outside = Make("Outside");
        outside->object().KeepForever();
        const Ref<Witness> a = Make("A");
        const Ref<Witness> b = Make("B", &a->object());
        Frames(1);
        outside->SetEnabled(false);
        a->_at = call;
        a->act = [&] {
          if (deed == 0) a->object().SetActive(true);
          if (deed == 1) b->transform().SetParent(&outside->object());
          if (deed == 2) b->object().KeepForever();
          if (deed == 3) Destroy(*b);
          if (deed == 4) outside->transform().SetParent(&b->object());
        };
        Taken();
        if (closing) {
          World::Get().OpenScene("Empty");
        } else {
          Destroy(a->object());
        }
        Frames(2);
        std::erase_if(calls, [](const std::string& each) { return each.ends_with("frame"); });
        EXPECT_THAT(Taken(), ElementsAre("A disabled", "B disabled", "A destroyed", "B destroyed"));
        EXPECT_FALSE(a || b);
        ASSERT_TRUE(outside);
        EXPECT_EQ(outside->object().childCount(), 0);
      }
    }
  }
}

// An override that called these would switch the call off for its whole class.
template <class Base>
struct Heir : Base {
  static constexpr int CallsOfTheBase() {
    return (requires(Heir& heir) { heir.Base::OnStarted(); }) +
           (requires(Heir& heir) { heir.Base::OnFrame(); }) +
           (requires(Heir& heir) { heir.Base::OnLateFrame(); }) +
           (requires(Heir& heir) { heir.Base::OnPhysicsStep(); }) +
           (requires(Heir& heir) { heir.Base::OnAnimate(); });
  }
};

TEST(Life, NoClassCanCallTheFrameCallsThatItsBaseLeavesOpen) {
  EXPECT_EQ(Heir<Component>::CallsOfTheBase(), 1);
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
  event += {Ref<Witness>().get(), [&] { b.Tell("for nobody"); }};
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

class Guest : public Component {
  SCENE(Guest, Component)

 public:
  static inline Ref<Witness> bell;
  int heard = 0;
  void Answer() { ++heard; }
  void OnEnabled() override { Hear(bell->OnRung, {this, &Guest::Answer}); }
};

TEST(Chance, OfAnObjectIsTheSameHoweverOftenAnotherDraws) {
  const auto drawn = [](int otherDraws) {
    Random::Seed(5);
    Witness &other = Make("Other"), &one = Make("One");
    std::vector<float> numbers;
    other.OnRung += {&other, [otherDraws] {
                       for (int i = 0; i < otherDraws; ++i) Random::Value();
                     }};
    one.OnRung += {&one, [&] {
                     other.OnRung();
                     numbers.push_back(Random::Value());
                   }};
    for (int i = 0; i < 3; ++i) one.OnRung();
    return numbers;
  };
  const std::vector<float> numbers = drawn(0);
  EXPECT_EQ(drawn(2), numbers);
  EXPECT_NE(numbers[0], numbers[1]);
}

TEST(Events, AreHeardForAsLongAsAComponentIsSwitchedOn) {
  Guest::bell = Make("Bell");
  Guest& guest = Make("A").object().Add<Guest>();
  const auto heardIn = [&](bool on) {
    guest.SetEnabled(on);
    Guest::bell->OnRung();
    return std::exchange(guest.heard, 0);
  };
  EXPECT_EQ(heardIn(true), 1);
  EXPECT_EQ(heardIn(false), 0);
  EXPECT_EQ(heardIn(true), 1);
  Destroy(Guest::bell->object());
  Frames(1);
  ASSERT_FALSE(Guest::bell);
  guest.SetEnabled(false);  // the bell has gone first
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

TEST(Routines, FailWhenTheirConditionThrows) {
  ExpectError("Witness");
  auto waiting = []() -> Routine {
    co_yield Until([] { return Ref<Witness>()->enabled(); });
    calls.push_back("never");
  };
  auto outer = [](Routine inner) -> Routine {
    co_yield std::move(inner);
    calls.push_back("goes on");
  };
  const auto alone = StartProgramRoutine(waiting());
  const auto nested = StartProgramRoutine(outer(waiting()));
  Frames(2);
  EXPECT_TRUE(alone.failed());
  EXPECT_FALSE(alone.running() || nested.running() || nested.failed());
  EXPECT_THAT(Taken(), ElementsAre("goes on"));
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
  auto leaving = [](SceneObject* own) -> Routine {
    own->SetActive(false);
    while (true) co_yield NextFrame();
  };
  EXPECT_FALSE(a.StartRoutine(leaving(&a.object())).running());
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
  Routine Await(Routine inner) { co_yield std::move(inner); }
};

TEST(Routines, OfAMemberFunctionEndWithTheirObjectWhoeverRunsThem) {
  Lodger& lodger = SceneObject::Make("Lodger").Add<Lodger>();
  int steps = 0;
  auto run = StartProgramRoutine(lodger.Count(steps));
  Destroy(lodger.object());
  Frames(3);
  EXPECT_EQ(steps, 2);
  EXPECT_FALSE(run.running());

  Lodger& stays = SceneObject::Make("Stays").Add<Lodger>();
  Lodger& middle = SceneObject::Make("Middle").Add<Lodger>();
  steps = 0;
  run = StartProgramRoutine(stays.Await(middle.Await(stays.Count(steps))));
  Destroy(middle.object());
  Frames(3);
  EXPECT_EQ(steps, 2);
  EXPECT_FALSE(run.running());
}

TEST(DelayedCalls, KeepTheirOrderInALongFrame) {
  std::string called;
  for (const auto& [seconds, name] :
       {std::pair(0.03f, 'd'), {0.01f, 'a'}, {0.02f, 'c'}, {0.01f, 'b'}}) {
    After(Seconds(seconds), {nullptr, [&called, name = name] { called += name; }});
  }
  World::Get().Frame(0);
  World::Get().Frame(0.1f);
  EXPECT_EQ(called, "abcd");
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
  Scene::AddFolder(HOSPITAL_DATA_ROOT "/tests/scenes");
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
  ExpectError("WrongWitnesses");
  Scene::AddFolder(HOSPITAL_DATA_ROOT "/tests/scenes");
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

TEST(SceneData, WhatIsDamagedIsReportedWithItsPlaceAndTheRestLoads) {
  ExpectError("scene data");
  Ship("Resources/Templates/Twice",
       R"({"name": "T", "children": [{"template": "Twice"}, {"template": "Twice"}]})");
  Ship("Resources/Templates/Doubled",
       R"({"name": "T", "children": [{"name": "B", "at": [0, 0], "at": [1, 1]}]})");
  Ship("Resources/Templates/Hen", R"({"extends": "Egg"})");
  Ship("Resources/Templates/Egg", R"({"extends": "Hen"})");
  const struct {
    const char *top, *object, *report;
  } rows[] = {
      {"", R"("name": "A", "children": [{"name": 5}])",
       "Written.json, A/(no name): name: not a text"},
      {"", R"("name": "A", "template": [])", "Written.json, A: template: not a text"},
      {"", R"("name": "A", "extends": 1)", "Written.json, A: extends: not a text"},
      {R"("extends": true,)", "", "Written.json: extends: not a text"},
      {R"("change": {"Rest": {"name": {}}},)", "", "Written.json, Rest: name: not a text"},
      {R"("change": {"Rest": 1},)", "", "Written.json, Rest: a change needs"},
      {R"("using": "House",)", "", "Written.json: using: not a list"},
      {R"("extends": "Written",)", "", "Written.json: a circle"},
      {R"("objects": [{"name": "Lost"}],)", "", R"(Written.json: "objects" is written twice)"},
      {R"("change": {"Rest": {"scale": 2, "scale": 1}},)", "",
       R"(Written.json, change/Rest: "scale" is written twice)"},
      {"", R"("name": "A", "Witness": {"at": "x", "at": "y"})",
       R"(Written.json, A/Witness: "at" is written twice)"},
      {"", R"("template": "Doubled")", R"(Templates/Doubled, T/B: "at" is written twice)"},
      {"", R"("template": "Twice")", "Templates/Twice, T/(no name): a circle"},
      {"", R"("template": "Hen")", "Templates/Egg, (no name): a circle"},
      {"", R"("Witness": {"OnRung": [["Rest.Ring", 1]]})", "doesn't take such an argument"},
      {"", R"("Witness": {"OnRung": [["Rest.Tell", 1]]})", "not a text"},
      {"", R"("name": "A", "Lamp": {"shade": "Rest"})", "Written, A: Lamp._switch: names nothing"},
      {"", R"("name": "A", "Lamp": {"switch": null})", "Written, A: Lamp._switch: names nothing"},
  };
  for (const auto& row : rows) {
    EXPECT_THAT(Opened(Join("{", row.top, R"("objects": [{)", row.object,
                            R"(}, {"name": "Rest", "Witness": {}}]})")),
                HasSubstr(row.report));
    EXPECT_TRUE(FindObject("Rest")) << row.report;
    EXPECT_TRUE(FindInScenes<Witness>()->OnRung.empty()) << row.report;
  }
}

TEST(SceneData, EachCopyOfATemplateThatNamesItselfCanMakeMore) {
  Ship("Resources/Templates/Germ", R"({"name": "Germ", "Witness": {"friend": "@Germ"}})");
  Ref<Witness> original = Template("Germ")->Get<Witness>();
  for (int generation = 0; generation < 3; ++generation) {
    ASSERT_TRUE(original);
    Witness& germ = Copy(*original);
    original = germ._friend;
    Destroy(germ.object());
    Frames(1);
  }
  EXPECT_THAT(SceneReport::All(), ElementsAre());
}

TEST(SceneData, AFileSaysWhichOfSeveralClassesOfOneNameItMeans) {
  ExpectError("Gate");
  Ship("Resources/CommonNamespaces", R"(["House.Ward"])");
  Ship("Resources/Templates/Shared", R"({"name": "Shared", "Gate": {}})");
  const struct {
    const char *used, *written, *meant;
  } rows[] = {
      {"", "Gate", "House.Ward.Gate"},
      {R"("House.Hall")", "Gate", "House.Hall.Gate"},
      {R"("House.Hall.Gate")", "Gate", "House.Hall.Gate"},
      {R"("Global")", "Gate", "Gate"},
      {R"("House")", "Hall.Gate", "House.Hall.Gate"},
      {"", "House.Hall.Gate", "House.Hall.Gate"},
      {R"("House.Hall")", "Global.Gate", "Gate"},
  };
  for (const auto& row : rows) {
    EXPECT_EQ(Opened(Join(R"({"using": [)", row.used, R"(], "objects": [{"name": "Own", ")",
                          row.written, R"(": {}}, {"template": "Shared"}]})")),
              "");
    EXPECT_EQ(FindObject("Own")->components().back()->type().fullName, row.meant) << row.used;
    EXPECT_TRUE(FindObject("Shared")->Get<House::Ward::Gate>()) << row.used;
  }
  EXPECT_THAT(Opened(R"({"using": ["House.Hall", "Global"], "objects": [{"Gate": {}}]})"),
              HasSubstr("Gate is ambiguous: Global.Gate, House.Hall.Gate"));
  EXPECT_THAT(Opened(R"({"objects": [{"Hall.Gate": {}}]})"), HasSubstr("House.Hall.Gate"));

  EXPECT_EQ(Opened(R"({"using": ["House.Hall"],
                       "objects": [{"template": "Shared", "Gate": {"other": "Shared:Ward.Gate"}}]})"),
            "");
  EXPECT_EQ(FindInScenes<House::Hall::Gate>()->_other, FindInScenes<House::Ward::Gate>());
}

TEST(SceneData, AClassCanTakeThePlaceOfAnotherWithItsValues) {
  Ship("Resources/Templates/Shared",
       R"({"name": "Shared", "House.Ward.Gate": {"enabled": false}})");
  EXPECT_EQ(
      Opened(R"({"objects": [{"template": "Shared", "House.Ward.Gate": "House.Hall.Gate"}]})"), "");
  EXPECT_FALSE(FindObject("Shared")->Get<House::Ward::Gate>());
  EXPECT_FALSE(FindObject("Shared")->Get<House::Hall::Gate>()->enabled());
}

TEST(SceneData, AllThatLiesInAThingIsTakenAwayAtOnce) {
  Ship("Resources/Templates/Bench",
       R"({"name": "Bench", "children": [{"name": "A"}, {"name": "B"}, {"name": "C"}]})");
  EXPECT_EQ(Opened(R"({"objects": [{"template": "Bench", "change": {"*": null}}]})"), "");
  EXPECT_EQ(FindObject("Bench")->childCount(), 0);
}

struct Visit : SharedRecord {
  RECORD(Visit, _steps, _next, _guest)
  static std::shared_ptr<Visit> Make(const SceneValue& file);
  int _steps = 0;
  std::shared_ptr<const Visit> _next;
  Ref<SceneObject> _guest;
};
struct LastVisit : Visit {};
std::shared_ptr<Visit> Visit::Make(const SceneValue& file) {
  return file.Member("_next") ? std::make_shared<Visit>() : std::make_shared<LastVisit>();
}
struct Price : SharedRecord {
  RECORD(Price)
};

class Host : public Component {
  SCENE(Host, Component, _visits)

 public:
  std::vector<std::shared_ptr<Visit>> _visits;
};

TEST(SharedRecords, AreOneObjectForAllWhoNameThem) {
  ExpectError("scene data");
  Ship("Resources/Templates/Guest", R"({"name": "Guest"})");
  Ship("Resources/Records/Visits/Daily",
       R"({"steps": 3, "next": "Visits/Daily", "guest": "@Guest"})");
  EXPECT_EQ(Opened(R"({"objects": [{"Host": {"visits": ["Visits/Daily", {"_steps": 1}, null]}}]})"),
            "");
  const auto visits = FindInScenes<Host>()->_visits;
  const auto daily = LoadRecord<Visit>("Visits/Daily");
  ASSERT_THAT(visits, ElementsAre(daily, testing::NotNull(), nullptr));
  EXPECT_EQ(daily->name(), "Daily");
  EXPECT_EQ(daily->_steps, 3);
  EXPECT_EQ(daily->_next, daily);
  EXPECT_EQ(daily->_guest, Template("Guest"));
  EXPECT_EQ(visits[1]->_steps, 1);
  EXPECT_TRUE(std::dynamic_pointer_cast<LastVisit>(visits[1]));

  EXPECT_FALSE(LoadRecord<Price>("Visits/Daily"));
  Ship("Resources/Records/Wrong", R"({"guest": "Somebody"})");
  EXPECT_THAT(Opened(R"({"objects": [{"Host": {"visits": ["Wrong", "Missing"]}}]})"),
              testing::AllOf(HasSubstr("Records/Wrong: guest: no such object"),
                             HasSubstr("Host.visits[1]: no such record")));
}

enum class Mood { Calm, Glad2 = 2 };

TEST(Enumerations, HaveTheirNamesHoweverTheCompilerPrintsThem) {
  EXPECT_EQ(EnumName(Mood::Glad2), "Glad2");
  for (const char* printed : {
           "f() [with E = M; E ...Values = {{anonymous}::T<1, 2>::Calm, ({anonymous}::M)1, "
           "M::Glad2}; s = t]",
           "f() [E = M, Values = <(anonymous namespace)::T<1, 2>::Calm, 1, M::Glad2>]",
           "f() [E = M, Values = <Calm, (M)1, Glad2, (M)3>]",
       }) {
    EXPECT_THAT(EnumNames::Parse(printed).names,
                ElementsAre(testing::FieldsAre(0, "Calm"), testing::FieldsAre(2, "Glad2")));
  }
}

}  // namespace
}  // namespace engine
