#include <gmock/gmock.h>

#include "engine/base/Time.h"
#include "engine/scene/RectTransform.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Tween.h"
#include "engine/scene/World.h"
#include "tests/support/Calls.h"
#include "tests/support/Errors.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::FloatNear;

Action<> Note(std::string what) {
  return {&Scene::Active(), [what] { calls.push_back(what); }};
}

void Play(float seconds) {
  for (int i = static_cast<int>(std::lround(seconds / 0.02f)); i > 0; --i)
    World::Get().Frame(0.02f);
}

class TweenTest : public testing::Test {
 protected:
  SceneObject& thing = SceneObject::Make("Thing");
  Transform& at = thing.transform();
  float x() const { return at.localPosition().x; }
};

TEST_F(TweenTest, EasingsKeepTheirEndsAndMirror) {
  for (int i = 0; i <= static_cast<int>(Ease::InOutBounce); ++i) {
    const auto ease = static_cast<Ease>(i);
    EXPECT_EQ(Eased(ease, 0), 0) << i;
    EXPECT_EQ(Eased(ease, 1), 1) << i;
    EXPECT_NEAR(Eased(ease, 0.001f), 0, 0.05) << i;
    EXPECT_NEAR(Eased(ease, 0.999f), 1, 0.05) << i;
    if (i % 3 == 0) {
      EXPECT_NEAR(Eased(ease, 0.5f), 0.5, 0.001) << i;
    }
  }
  EXPECT_FLOAT_EQ(Eased(Ease::OutQuad, 0.5f), 0.75f);
  EXPECT_LT(Eased(Ease::InBack, 0.3f), 0);
  EXPECT_GT(Eased(Ease::OutElastic, 0.2f), 1);
}

// Where a move from 0 to 10 in 1 second stands after some time, by its settings.
TEST_F(TweenTest, StandsWhereItsSettingsSay) {
  struct Case {
    const char* name;
    std::function<void(Tween)> set;
    float seconds, x;
    bool running;
  };
  const Case cases[] = {
      {"half way", [](Tween) {}, 0.5f, 5, true},
      {"the end", [](Tween) {}, 1, 10, false},
      {"default easing", [](Tween t) { t.Eased(kDefaultEase); }, 0.5f, 7.5f, true},
      {"own curve", [](Tween t) { t.Eased([](float s) { return s * s * s; }); }, 0.5f, 1.25f, true},
      {"delayed", [](Tween t) { t.Delay(0.5f); }, 0.5f, 0, true},
      {"after its delay", [](Tween t) { t.Delay(0.5f); }, 1, 5, true},
      {"second leg", [](Tween t) { t.Loops(2); }, 1.3f, 3, true},
      {"delay counts once", [](Tween t) { t.Loops(2).Delay(0.2f); }, 1.5f, 3, true},
      {"back", [](Tween t) { t.Loops(2, Loop::BackAndForth); }, 1.3f, 7, true},
      {"back home", [](Tween t) { t.Loops(2, Loop::BackAndForth); }, 2, 0, false},
      {"further", [](Tween t) { t.Loops(3, Loop::Incremental); }, 1.5f, 15, true},
      {"furthest", [](Tween t) { t.Loops(3, Loop::Incremental); }, 3, 30, false},
      {"endless", [](Tween t) { t.Loops(kEndless); }, 100.5f, 5, true},
      {"paused", [](Tween t) { t.Pause(); }, 0.5f, 0, true},
      {"set to a time", [](Tween t) { t.GoTo(0.3f); }, 0.2f, 5, true},
      {"completed", [](Tween t) { t.Complete(); }, 0, 10, false},
      {"endless completed", [](Tween t) { t.Loops(kEndless).Complete(); }, 0, 10, false},
      {"killed", [](Tween t) { t.Kill(); }, 1, 0, false},
      {"relative", [](Tween t) { t.Relative(); }, 1, 10, false},
      {"late", [](Tween t) { t.Late(); }, 0.5f, 5, true},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    at.SetLocalPosition(Vec3(0));
    const Tween tween = LocalMoveXTo(at, 10, 1).Eased(Ease::Linear);
    each.set(tween);
    Play(each.seconds);
    EXPECT_NEAR(x(), each.x, 0.001);
    EXPECT_EQ(tween.running(), each.running);
    tween.Kill();
  }
}

TEST_F(TweenTest, TakesItsStartWhenItStartsMoving) {
  LocalMoveTo(at, Vec3(10, 0, 0), 1).Eased(Ease::Linear).Delay(0.5f);
  Play(0.2f);
  at.SetLocalPosition({4, 0, 0});
  Play(0.8f);
  EXPECT_NEAR(x(), 7, 0.001);
}

TEST_F(TweenTest, PartialAndRelativeOnesAddUpExactly) {
  at.SetLocalPosition({1, 2, 3});
  LocalMoveXTo(at, 7, 0.5f);
  LocalMoveYTo(at, 9, 0.3f);
  LocalMoveTo(at, Vec3(0, 0, 4), 0.37f).Relative();
  LocalMoveTo(at, Vec3(0, 0, 0.1f), 0.5f).Relative();
  Play(0.5f);
  EXPECT_NEAR(at.localPosition().x, 7, 1e-5);
  EXPECT_NEAR(at.localPosition().y, 9, 1e-5);
  EXPECT_NEAR(at.localPosition().z, 7.1f, 1e-5);
}

TEST_F(TweenTest, TurnsTheShortestWayOrAsOftenAsAsked) {
  at.SetLocalAngles({0, 0, 350});
  LocalTurnTo(at, 20, 1).Eased(Ease::Linear);
  Play(0.5f);
  EXPECT_NEAR(at.localAngles().z, 5, 0.01);
  Play(0.5f);
  EXPECT_EQ(at.localAngles().z, 20);

  float turned = 0, last = 20;
  TurnBy(at, -720, 1).OnStep({&thing, [&] {
                                turned += ShortestTurn(last, at.localAngles().z);
                                last = at.localAngles().z;
                              }});
  Play(1);
  EXPECT_NEAR(turned, -720, 0.1);
}

TEST_F(TweenTest, TheLaterOneWinsWhileItRuns) {
  LocalMoveXTo(at, 10, 1).Eased(Ease::Linear);
  const Tween later = LocalMoveXTo(at, -10, 0.4f);
  Play(0.4f);
  EXPECT_EQ(x(), -10);
  Play(0.02f);
  EXPECT_NEAR(x(), 4.2f, 0.001);
}

TEST_F(TweenTest, AZeroLengthOneCompletesAtTheNextStep) {
  const Tween tween = LocalMoveXTo(at, 3, 0).OnDone(Note("done"));
  EXPECT_EQ(x(), 0);
  EXPECT_TRUE(tween.running());
  World::Get().Frame(0.02f);
  EXPECT_EQ(x(), 3);
  EXPECT_THAT(Taken(), ElementsAre("done"));
}

TEST_F(TweenTest, TellsItsCourseInOrder) {
  LocalMoveXTo(at, 1, 0.04f)
      .Loops(2)
      .OnStart(Note("start"))
      .OnStep(Note("step"))
      .OnLoop(Note("loop"))
      .OnDone(Note("done"))
      .OnDone(Note("done too"))
      .OnEnd(Note("end"));
  Play(1);
  EXPECT_THAT(Taken(), ElementsAre("start", "step", "step", "loop", "step", "step", "loop", "done",
                                   "done too", "end"));
  LocalMoveXTo(at, 2, 1).OnDone(Note("done")).OnEnd(Note("end")).Kill();
  EXPECT_THAT(Taken(), ElementsAre("end"));
}

TEST_F(TweenTest, GameTimeStandsStillRealTimeDoesNot) {
  Time::SetScale(0);
  LocalMoveXTo(at, 10, 1);
  LocalMoveYTo(at, 10, 1).On(Clock::Real);
  Play(1);
  EXPECT_EQ(at.localPosition(), Vec3(0, 10, 0));
}

TEST_F(TweenTest, WhatIsGoneRunsNoCallbackButReleasesItsWaiters) {
  const Tween tween = ScaleTo(at, 2, 1).OnEnd(Note("end"));
  StartSceneRoutine([](Tween until) -> Routine {
    co_yield until;
    calls.push_back("released");
  }(tween));
  Play(0.1f);
  Destroy(thing);
  Play(0.1f);
  EXPECT_FALSE(tween.running());
  EXPECT_THAT(Taken(), ElementsAre("released"));
}

TEST_F(TweenTest, CallbacksMayEndAndMakeTweens) {
  ExpectError("broken");
  Tween tween = LocalMoveXTo(at, 10, 1).OnDone(Note("done"));
  tween.OnStep({&thing, [&] {
                  tween.Complete();
                  EXPECT_EQ(x(), 10);
                }});
  tween.OnDone({&thing, [&] {
                  tween.Complete();
                  tween.Kill();
                  LocalMoveXTo(at, 20, 0).OnDone(Note("next"));
                }});
  Play(0.02f);
  EXPECT_THAT(Taken(), ElementsAre("done"));
  Play(0.02f);
  EXPECT_THAT(Taken(), ElementsAre("next"));

  ScaleTo(at, 2, 1).OnStep({&thing, [&] { KillTweens(thing); }}).OnEnd(Note("end"));
  ScaleTo(at, 3, 1).OnEnd(Note("other"));
  Play(0.02f);
  EXPECT_FALSE(IsTweening(at));
  EXPECT_THAT(Taken(), ElementsAre("end", "other"));

  Change(
      thing, std::function<float()>([]() -> float { throw std::runtime_error("broken"); }),
      [](float) {}, 1, 1)
      .OnEnd(Note("broken"));
  Play(0.1f);
  EXPECT_THAT(Taken(), ElementsAre("broken"));
}

TEST_F(TweenTest, ReversedItEndsWhereItBegan) {
  at.SetLocalPosition({2, 0, 0});
  const Tween tween = LocalMoveXTo(at, 10, 1).Eased(Ease::Linear).OnDone(Note("done"));
  Play(0.5f);
  tween.Reverse();
  Play(0.2f);
  EXPECT_NEAR(x(), 4.4f, 0.001);
  Play(0.3f);
  EXPECT_EQ(x(), 2);
  EXPECT_THAT(Taken(), ElementsAre("done"));
}

TEST_F(TweenTest, ASequenceRunsItsPartsInOrderAndLoopsAsAWhole) {
  auto make = [&] {
    at.SetLocalPosition(Vec3(0));
    return Sequence(&thing)
        .Then(LocalMoveXTo(at, 1, 0.2f).Eased(Ease::Linear))
        .With(LocalMoveYTo(at, 5, 0.1f).Delay(0.1f))
        .Call(Note("there"))
        .Pause(0.1f)
        .Then(LocalMoveXTo(at, 3, 0.2f).Eased(Ease::Linear).OnDone(Note("far")))
        .Call(Note("end"));
  };
  struct Case {
    const char* name;
    std::function<Tween(Sequence)> set;
    float seconds, x;
    std::vector<std::string> calls;
  };
  const Case cases[] = {
      {"first", [](Sequence s) { return s; }, 0.1f, 0.5f, {}},
      {"pause", [](Sequence s) { return s; }, 0.26f, 1, {"there"}},
      {"all", [](Sequence s) { return s; }, 0.5f, 3, {"there", "far", "end"}},
      {"again",
       [](Sequence s) { return s.Loops(2).Delay(0.1f); },
       0.7f,
       0.5f,
       {"there", "far", "end"}},
      {"back",
       [](Sequence s) { return s.Loops(2, Loop::BackAndForth); },
       0.6f,
       2,
       {"there", "far", "end"}},
      {"back home",
       [](Sequence s) { return s.Loops(2, Loop::BackAndForth); },
       1,
       0,
       {"there", "far", "end", "there"}},
      {"further",
       [](Sequence s) { return s.Loops(2, Loop::Incremental); },
       0.6f,
       3.5f,
       {"there", "far", "end"}},
      {"set to a time",
       [](Sequence s) {
         s.GoTo(0.25f);
         return s;
       },
       0.1f,
       1.5f,
       {}},
      {"completed",
       [](Sequence s) {
         s.Complete();
         return s;
       },
       0,
       3,
       {"there", "far", "end"}},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    const Tween tween = each.set(make());
    Play(each.seconds);
    EXPECT_NEAR(x(), each.x, 0.001);
    EXPECT_EQ(Taken(), each.calls);
    tween.Kill();
    Taken();
    Play(0.5f);
    EXPECT_NEAR(x(), each.x, 0.001);
  }
}

TEST_F(TweenTest, APartOfASequenceCanBeKilledAlone) {
  const Tween all = Sequence().Then(LocalMoveXTo(at, 1, 0.2f)).Call(Note("there"));
  Play(0.1f);
  const float stands = x();
  KillTweens(at);
  EXPECT_TRUE(all.running());
  Play(0.1f);
  EXPECT_EQ(x(), stands);
  EXPECT_THAT(Taken(), ElementsAre("there"));
  EXPECT_FALSE(all.running());
}

TEST_F(TweenTest, JumpsPathsAndShakesEndExactly) {
  struct Case {
    const char* name;
    std::function<Tween()> make;
    Vec3 end, scale;
    float highest;  // reached on the way
  };
  const Vec3 far(4, 1, 2);
  const Case cases[] = {
      {"jump", [&] { return JumpTo(at, far, 3, 2, 1); }, far, Vec3(1), 3.75f},
      {"path", [&] { return FollowPath(at, {{2, 6, 0}, far}, 1, false); }, far, Vec3(1), 6},
      {"curve", [&] { return FollowPath(at, {{2, 6, 0}, far}, 1); }, far, Vec3(1), 6},
      {"shake", [&] { return ShakePosition(at, 1, 0.5f); }, Vec3(0), Vec3(1), 0.3f},
      {"punch", [&] { return PunchPosition(at, {0, 2, 0}, 1); }, Vec3(0), Vec3(1), 2},
      {"punch scale", [&] { return PunchScale(at, {0.5f, 0.5f, 0}, 1); }, Vec3(0), Vec3(1), 0},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    at.SetLocalPosition(Vec3(0));
    float highest = 0;
    each.make().OnStep({&thing, [&] { highest = std::max(highest, at.localPosition().y); }});
    Play(1);
    EXPECT_LT(Distance(at.localPosition(), each.end), 1e-5);
    EXPECT_LT(Distance(at.localScale(), each.scale), 1e-5);
    EXPECT_NEAR(highest, each.highest, 0.4);
  }
}

TEST_F(TweenTest, AShakeKeepsToItsAxesAndItsRandomness) {
  // How far it gets to either side along x, and away from the line of its first swing.
  auto reach = [&](Vec2 strength, float randomness) {
    Vec3 most(0);
    ShakePosition(at, 2, strength, 5, false, randomness)
        .OnStep({&thing, [&] {
                   const Vec3 now = at.localPosition();
                   most = glm::max(most, Vec3(-now.x, now.x,
                                              std::abs(now.x * strength.y - now.y * strength.x)));
                 }});
    Play(2.1f);
    return most;
  };
  EXPECT_LT(Distance(reach({2, 1}, 0), Vec3(2, 2, 0)), 0.01f);
  EXPECT_GT(reach({2, 1}, 90).z, 0.5f);
  EXPECT_LT(reach({-1, 0}, 90).z, 1e-5f);
}

}  // namespace
}  // namespace engine
