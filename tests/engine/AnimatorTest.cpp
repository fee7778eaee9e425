#include <gmock/gmock.h>
#include <stdlib.h>

#include <filesystem>

#include "engine/animation/Animator.h"
#include "engine/base/Resources.h"
#include "engine/base/Time.h"
#include "engine/drawing/Sprite.h"
#include "engine/scene/Scene.h"
#include "engine/scene/World.h"
#include "tests/support/Calls.h"
#include "tests/support/Errors.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Hears of the states, and is called by clips.
class Onlooker : public Component, public IAnimatorState {
  SCENE(Onlooker, Component, Ring, Say)

 public:
  void Ring() { calls.push_back("ring"); }
  void Say(std::string what) { calls.push_back("say " + what); }
  void OnStateBegan(const std::string& state) override { calls.push_back("began " + state); }
  void OnStateEnded(const std::string& state) override { calls.push_back("ended " + state); }
};

void Frames(float seconds) {
  for (int i = static_cast<int>(std::lround(seconds / 0.02f)); i > 0; --i) {
    World::Get().Frame(0.02f);
  }
}

// A figure of two parts, with clips of its own.
class AnimatorTest : public testing::Test {
 protected:
  AnimatorTest() {
    _folder = std::filesystem::temp_directory_path() / ("animator-" + std::to_string(getpid()));
    setenv("HOSPITAL_DATA", _folder.c_str(), 1);
    Write("Clips/Still", R"({"length": 1, "loop": true})");
    Write("Clips/Nod", R"({"length": 1, "loop": true,
        "Head": {"turn": [[0, 0], [0.5, 40], [1, 0]], "move": [[0, 0, 1]]}})");
    Write("Clips/Wave",
          R"({"length": 0.5, "Arm": {"turn": [[0, 0], [0.5, 90]], "scale": [[0, 2, 2]],
        "shown": [[0, true], [0.3, false]], "colour": [[0, "#ff0000"]], "stepped": false},
        "calls": [[0, "Ring"], [0.2, "Say", "hello"], [0.5, "Ring"]]})");
    figure.SetActive(false);
    head.transform().SetLocalPosition({0, 3, 0});
    head.transform().SetLocalAngles({0, 0, 10});
    arm.Add<SpriteRenderer>().SetColour(Colour::Hex("#00ff00"));
    figure.Add<Onlooker>();
  }
  ~AnimatorTest() override { std::filesystem::remove_all(_folder); }

  void Write(const std::string& name, const std::string& text) {
    const auto file = _folder / "Game/Resources/Animations" / (name + ".json");
    std::filesystem::create_directories(file.parent_path());
    WriteFile(file, text);
  }

  Animator& Animated(const std::string& states) {
    Write("Test.animator", states);
    return Animated();
  }
  Animator& Animated() {
    const Json fields = {{"states", "Test"}};
    auto& animator = figure.Add<Animator>();
    animator.type().FindField("states")->Read(
        animator, SceneValue(fields["states"], &animator, "states", "test"));
    figure.SetActive(true);
    return animator;
  }

  float HeadTurn() const { return head.transform().localAngles().z; }

  SceneObject& figure = SceneObject::Make("Figure");
  SceneObject& body = SceneObject::Make("Body", &figure);
  SceneObject& head = SceneObject::Make("Head", &body);
  SceneObject& arm = SceneObject::Make("Arm", &body);

 private:
  std::filesystem::path _folder;
};

constexpr const char* kByName = R"({"clips": "Clips", "byName": true, "start": "Still", "blend": 0,
    "states": {"Still": {}, "Nod": {"speed": 2}, "Wave": {"marked": true}}})";

TEST_F(AnimatorTest, ADamagedStateOrClipIsToldAndCostsNoOther) {
  ExpectErrors({"Test.animator, state Still", "Clips/Blink: too short",
                "the clip Tick of Animations/Test runs too fast"});
  Write("Clips/Blink", R"({"length": 1e-9, "loop": true, "calls": [[0, "Ring"]]})");
  Write("Clips/Tick", R"({"length": 1, "loop": true, "calls": [[0, "Ring"]]})");
  Animator& animator = Animated(R"({"clips": "Clips", "blend": 0,
      "states": {"Still": true, "Blink": {}, "Tick": {"speed": 1e30}, "Nod": {}}})");
  for (const char* state : {"Still", "Blink", "Tick", "Nod"}) {
    animator.Play(state);
    Frames(0.5f);
    EXPECT_EQ(animator.state(), state);
  }
  EXPECT_NEAR(HeadTurn(), 50, 1);
}

TEST_F(AnimatorTest, ClipsMoveWhatTheyNameAndLetItGoAgain) {
  Animator& animator = Animated(kByName);
  animator.SetBool("Nod", true);
  Frames(0.02f);
  EXPECT_NEAR(HeadTurn(), 10, 0.001);
  EXPECT_EQ(head.transform().localPosition(), Vec3(0, 4, 0));
  Frames(0.24f);
  EXPECT_NEAR(HeadTurn(), 50, 1);
  Frames(0.5f);
  EXPECT_NEAR(HeadTurn(), 50, 1);

  animator.SetBool("Nod", false);
  animator.SetBool("Wave", true);
  Frames(0.02f);
  EXPECT_NEAR(HeadTurn(), 10, 0.001);
  EXPECT_EQ(head.transform().localPosition(), Vec3(0, 3, 0));
  EXPECT_EQ(arm.transform().localScale(), Vec3(2, 2, 1));
  EXPECT_EQ(arm.Get<SpriteRenderer>()->colour(), Colour::Hex("#ff0000"));
  Frames(0.4f);
  EXPECT_FALSE(arm.active());
  Frames(1);
  EXPECT_NEAR(arm.transform().localAngles().z, 90, 0.001);

  animator.SetBool("Wave", false);
  Frames(0.02f);
  EXPECT_TRUE(arm.active());
  EXPECT_EQ(arm.transform().localScale(), Vec3(1));
  EXPECT_EQ(arm.Get<SpriteRenderer>()->colour(), Colour::Hex("#00ff00"));
}

TEST_F(AnimatorTest, ABoolShowsItsClipInTheNextFrame) {
  Animator& animator = Animated(kByName);
  const struct {
    const char* moment;
    std::function<void(std::function<void()>)> at;
  } cases[] = {
      {"between frames", [](auto set) { set(); }},
      {"in a routine",
       [](auto set) {
         After(Seconds(0), {&Scene::Active(), set});
         Frames(0.02f);
       }},
      {"late in a frame",
       [](auto set) {
         StartSceneRoutine([](std::function<void()> set) -> Routine {
           co_yield EndOfFrame();
           set();
         }(set));
         Frames(0.02f);
       }},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.moment);
    each.at([&] {
      animator.SetBool("Still", false);
      animator.SetBool("Nod", true);
    });
    std::string playing;
    After(Seconds(0), {&figure, [&] { playing = animator.playing().at(0)->name(); }});
    Frames(0.02f);
    if (each.moment != cases[0].moment) {
      EXPECT_EQ(playing, "Nod");
    }
    EXPECT_EQ(animator.state(), "Nod");
    animator.SetBool("Nod", false);
    animator.SetBool("Still", true);
    Frames(0.04f);
    EXPECT_EQ(animator.state(), "Still");
  }
}

TEST_F(AnimatorTest, ChangesFollowTheirConditions) {
  ExpectErrors({"has no parameter Fly", "has no state Fly"});
  Animator& animator = Animated(R"({"clips": "Clips", "start": "Rest", "parameters": {"Speed": 1.5},
      "states": {"Rest": {"clip": "Still", "to": {"Nod": {"when": ["Awake", "Speed > 1"]}}},
                 "Nod": {"to": {"Wave": {"when": ["!Awake"], "atEnd": true}}},
                 "Wave": {"to": {"Rest": {}}}},
      "any": {"Wave": {"when": ["Greet"]}}})");
  const struct {
    const char* what;
    std::function<void()> act;
    float seconds;
    const char* state;
  } cases[] = {
      {"too slow",
       [&] {
         animator.SetFloat("Speed", 1);
         animator.SetBool("Awake", true);
       },
       0.1f, "Rest"},
      {"both hold", [&] { animator.SetInt("Speed", 2); }, 0.02f, "Nod"},
      {"not at its end yet", [&] { animator.SetBool("Awake", false); }, 0.5f, "Nod"},
      {"at its end", [] {}, 0.5f, "Wave"},
      {"back by itself", [] {}, 0.52f, "Rest"},
      {"trigger", [&] { animator.SetTrigger("Greet"); }, 0.4f, "Wave"},
      {"trigger begins anew", [&] { animator.SetTrigger("Greet"); }, 0.4f, "Wave"},
      {"trigger is used up", [] {}, 0.2f, "Rest"},
      {"taken back",
       [&] {
         animator.SetTrigger("Greet");
         animator.ResetTrigger("Greet");
       },
       0.1f, "Rest"},
      {"played from a point", [&] { animator.Play("Wave", 0.8f); }, 0.04f, "Wave"},
      {"so it ends sooner", [] {}, 0.08f, "Rest"},
      {"unknown names are ignored",
       [&] {
         animator.Play("Fly");
         animator.SetBool("Fly", true);
       },
       0.1f, "Rest"},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.what);
    each.act();
    Frames(each.seconds);
    EXPECT_EQ(animator.state(), each.state);
  }
}

TEST_F(AnimatorTest, TellsOfMarkedStatesAndCallsFunctions) {
  ExpectError("lies outside the clip");
  Animator& animator = Animated(kByName);
  animator.AddCall("Wave", {0.3f, "Say", "added"});
  animator.AddCall("Wave", {0.3f, "Say", "added"});
  animator.AddCall("Wave", {0.6f, "Say", "too late"});
  animator.SetTrigger("Wave");
  Frames(1);
  EXPECT_THAT(Taken(), ElementsAre("began Wave", "ring", "say hello", "say added", "ring"));
  animator.Enter("Nod");
  EXPECT_THAT(Taken(), ElementsAre("ended Wave"));
  EXPECT_THAT(animator.clipNames(), ElementsAre("Still", "Nod", "Wave"));
}

constexpr const char* kBlending = R"({"clips": "Clips", "byName": true, "blend": 0.2,
    "start": "Still", "states": {"Still": {}, "Nod": {}}})";

TEST_F(AnimatorTest, WhatIsAskedForBeforeAnythingWasSeenNeedsNoBlend) {
  Animated(kBlending).SetBool("Nod", true);
  Frames(0.02f);
  EXPECT_EQ(head.transform().localPosition().y, 4);
}

TEST_F(AnimatorTest, WhatAnAnimationSwitchesOnNeedsNoBlend) {
  arm.SetActive(false);
  Animator& animator = Animated(R"({"clips": "Clips", "byName": true, "blend": 0.2,
      "start": "Still", "states": {"Still": {}, "Wave": {}}})");
  Frames(0.02f);
  animator.SetBool("Wave", true);
  Frames(0.02f);
  EXPECT_EQ(arm.transform().localScale(), Vec3(2, 2, 1));
}

TEST_F(AnimatorTest, WhatATweenShowsAtItsEndIsPosedInThatFrame) {
  Animated(kBlending).SetBool("Nod", true);
  figure.SetActive(false);
  SceneObject& other = SceneObject::Make("Other");
  MoveXTo(other.transform(), 1, 0.1f).OnDone({&figure, [&] { figure.SetActive(true); }});
  while (!figure.active()) Frames(0.02f);
  EXPECT_EQ(head.transform().localPosition().y, 4);
}

TEST_F(AnimatorTest, BlendsFreezesAndRunsInRealTime) {
  Animator& animator = Animated(kBlending);
  Frames(0.02f);
  animator.SetBool("Nod", true);
  Frames(0.12f);
  EXPECT_GT(head.transform().localPosition().y, 3.2f);
  EXPECT_LT(head.transform().localPosition().y, 3.8f);
  Frames(0.2f);
  EXPECT_EQ(head.transform().localPosition().y, 4);

  animator.SetSpeed(0);
  const float turn = HeadTurn();
  Frames(0.3f);
  EXPECT_EQ(HeadTurn(), turn);
  animator.SetSpeed(1);
  Time::SetScale(0);
  Frames(0.3f);
  EXPECT_EQ(HeadTurn(), turn);
  animator.SetRealTime(true);
  Frames(0.1f);
  EXPECT_NE(HeadTurn(), turn);
}

TEST_F(AnimatorTest, ACopyKnowsTheRestAndRunsByItself) {
  Animator& animator = Animated(kByName);
  animator.SetTrigger("Wave");
  Frames(0.4f);
  SceneObject& copy = Copy(figure);
  Frames(0.02f);
  const SceneObject& copied = *copy.Child("Body/Arm");
  EXPECT_EQ(copy.Get<Animator>()->state(), "Still");
  EXPECT_TRUE(copied.active());
  EXPECT_EQ(copied.transform().localScale(), Vec3(1));
  EXPECT_EQ(copied.transform().localAngles(), Vec3(0));
  EXPECT_EQ(copied.Get<SpriteRenderer>()->colour(), Colour::Hex("#00ff00"));
  EXPECT_FALSE(arm.active());
  Destroy(head);
  animator.Enter("Nod");
  Frames(0.1f);
}

TEST_F(AnimatorTest, FilesThatExtendOthersSayOnlyWhatDiffers) {
  Write("Clips/Bow", R"({"extends": "Clips/Nod", "Head": {"turn": [[0, 20]]}})");
  Write("Base.animator", kByName);
  Animator& animator =
      Animated(R"({"extends": "Base.animator", "states": {"Nod": {"clip": "Bow"}}})");
  animator.SetBool("Nod", true);
  Frames(0.02f);
  EXPECT_NEAR(HeadTurn(), 30, 0.001);
  EXPECT_EQ(head.transform().localPosition(), Vec3(0, 4, 0));
  EXPECT_EQ(animator.playing().at(0)->length(), 1);
  animator.SetBool("Wave", true);
  Frames(0.02f);
  EXPECT_EQ(animator.state(), "Wave");
}

TEST_F(AnimatorTest, AFileThatExtendsItselfOrNothingIsReportedAndTheRestPlays) {
  ExpectErrors({"Clips/Egg can't extend Clips/Hen", "Clips/Hen can't extend Clips/Egg",
                "Clips/Lost can't extend Clips/Nowhere", "no animation"});
  Write("Clips/Hen", R"({"extends": "Clips/Egg"})");
  Write("Clips/Egg", R"({"extends": "Clips/Hen"})");
  Write("Clips/Lost", R"({"extends": "Clips/Nowhere"})");
  Animator& animator =
      Animated(R"({"clips": "Clips", "blend": 0, "states": {"Hen": {}, "Lost": {}, "Nod": {}}})");
  animator.Play("Nod");
  Frames(0.02f);
  EXPECT_NEAR(HeadTurn(), 10, 1);
}

TEST_F(AnimatorTest, BeginsAnewWhenItsObjectComesBack) {
  Animator& animator = Animated(kByName);
  animator.Play("Wave");
  Frames(0.4f);
  figure.SetActive(false);
  figure.SetActive(true);
  EXPECT_EQ(animator.state(), "Still");
  animator.SetBool("Nod", true);
  animator.SetEnabled(false);
  animator.SetEnabled(true);
  figure.SetActive(false);
  figure.SetActive(true);
  EXPECT_EQ(animator.state(), "Nod");
}

TEST_F(AnimatorTest, AnOverlayLiesOverWhateverPlaysUntilItIsTakenAway) {
  auto& animator = Animated(R"({"clips": "Clips", "byName": true,
      "states": {"Still": {}, "Nod": {}}})");
  animator.Overlay(Clip::Load("Clips/Wave"), 0.5f);
  for (const char* state : {"Still", "Nod"}) {
    animator.SetBool(state, true);
    Frames(0.5f);
    EXPECT_EQ(arm.transform().localAngles().z, 90) << state;
  }
  EXPECT_NEAR(HeadTurn(), 50, 1);
  animator.Overlay(nullptr);
  Frames(0.02f);
  EXPECT_EQ(arm.transform().localAngles().z, 0);
}

TEST_F(AnimatorTest, AFigurePlaysOnTracks) {
  ExpectError("no animation Animations/Clips/Fly");
  figure.SetActive(true);
  auto& played = figure.Add<Figure>();
  auto note = [&](const std::string& what) {
    return Action<>(&figure, [what] { calls.push_back(what); });
  };
  const auto wave = played.Set(0, "Clips/Wave", false);
  wave->OnStart += note("start");
  wave->OnComplete += note("complete");
  wave->OnEnd += note("end");
  const auto nod = played.Append(0, "Clips/Nod", true, 0.1f);
  nod->OnStart += note("next");
  nod->OnComplete += note("nodded");
  EXPECT_FLOAT_EQ(wave->length, 0.5f);
  Frames(0.5f);
  EXPECT_THAT(Taken(), ElementsAre("start", "ring", "say hello"));
  Frames(0.06f);
  EXPECT_THAT(Taken(), ElementsAre("ring", "complete"));
  EXPECT_EQ(played.playing(0), wave);
  Frames(0.1f);
  EXPECT_THAT(Taken(), ElementsAre("end", "next"));
  Frames(2);
  EXPECT_THAT(Taken(), ElementsAre("nodded", "nodded"));

  // A higher track lies over it; cleared, it lets go.
  played.Set(1, "Clips/Wave", false, 0);
  Frames(0.1f);
  EXPECT_EQ(head.transform().localPosition().y, 4);
  EXPECT_EQ(arm.transform().localScale().x, 2);
  played.Clear(1, 0);
  Frames(0.02f);
  EXPECT_EQ(arm.transform().localScale().x, 1);
  EXPECT_EQ(played.playing(1), nullptr);

  // A missing clip still runs to an end, so that nobody waits forever.
  Taken();
  EXPECT_FALSE(played.Has("Clips/Fly"));
  played.Set(0, "Clips/Fly", false)->OnComplete += note("flown");
  Frames(1.1f);
  EXPECT_THAT(Taken(), ElementsAre("flown"));
}

TEST(Animations, AllThatShipCanBeRead) {
  std::vector<std::string> errors;
  ListenToLog([&](LogLevel level, const std::string& text) {
    if (level >= LogLevel::Error) errors.push_back(text);
  });
  for (std::string path : Resources::List("Animations", true)) {
    path.erase(0, path.find('/') + 1);
    if (!path.ends_with(".animator")) {
      EXPECT_TRUE(Clip::Load(path)) << path;
      continue;
    }
    const Json states = path;
    auto& animator = SceneObject::Make(path).Add<Animator>();
    animator.type().FindField("states")->Read(animator,
                                              SceneValue(states, &animator, "states", "test"));
    World::Get().Frame(0);  // no time passes: what a clip calls is only there in its scene
    EXPECT_FALSE(animator.playing().empty()) << path;
  }
  EXPECT_THAT(errors, IsEmpty());
}

}  // namespace
}  // namespace engine
