#include <gmock/gmock.h>

#include <thread>

#include "core/Runtime/Services/CoroutineHandler.h"
#include "core/Runtime/Services/DelayedCallHandler.h"
#include "core/Runtime/Services/NextFrameCall.h"
#include "engine/scene/World.h"
#include "tests/support/Calls.h"
#include "tests/support/Errors.h"

namespace JXT {
namespace {

using testing::ElementsAre;

Action<> Note(const std::string& what) {
  return Action<>(nullptr, [what] { calls.push_back(what); });
}

void Pass(float seconds) {
  for (float passed = 0; passed < seconds - 0.001f; passed += 0.02f) World::Get().Frame(0.02f);
}

TEST(NextFrameCalls, ComeInOrderAndOneFrameAfterTheyWereAdded) {
  ExpectErrors({"empty Action", "broken"});
  const Action<> once = Note("once");
  NextFrameCall::Add(Note("a"));
  NextFrameCall::Add(Action<>(nullptr, [&] {
    EXPECT_FALSE(NextFrameCall::Contains(once));
    NextFrameCall::Add(Note("later"));
    throw std::runtime_error("broken");
  }));
  NextFrameCall::AddOneTimeCall(once);
  NextFrameCall::AddOneTimeCall(once);
  std::thread([] { NextFrameCall::Add(Note("thread")); }).join();
  NextFrameCall::Add(nullptr);
  EXPECT_TRUE(NextFrameCall::Contains(once));
  Pass(0.02f);
  EXPECT_THAT(Taken(), ElementsAre("a", "once", "thread"));
  Pass(0.02f);
  EXPECT_THAT(Taken(), ElementsAre("later"));
}

TEST(DelayedCalls, KeepToTheirClockAndTheirScene) {
  Scene::AddFolder(HOSPITAL_DATA_ROOT "/tests/scenes");
  auto start = [] {
    DelayedCallHandler::DelayedCall(Note("real"), 0.1f);
    DelayedCallHandler::DelayedCall(Note("real in the scene"), 0.1f, false);
    DelayedCallHandler::DelayedCallScaled(Note("game"), 0.1f);
    DelayedCallHandler::Invoke(Note("game in the scene"), 0.1f);
    DelayedCallHandler::InvokeRepeating(Note("again"), 0.04f);
  };
  start();
  Pass(0.08f);
  EXPECT_THAT(Taken(), ElementsAre("again", "again"));
  Time::SetScale(0);
  Pass(0.1f);
  EXPECT_THAT(Taken(), ElementsAre("real", "real in the scene"));
  Time::SetScale(1);
  Pass(0.02f);
  EXPECT_THAT(Taken(), ElementsAre("game", "game in the scene"));

  start();
  ASSERT_TRUE(World::Get().OpenScene("Empty"));
  Pass(0.2f);
  EXPECT_THAT(Taken(), ElementsAre("real", "game"));

  start();
  CoroutineHandler::StopAllOnScene();
  Pass(0.2f);
  EXPECT_THAT(Taken(), ElementsAre("real", "game"));
}

template <class Instruction>
constexpr bool kRepeats =
    requires(Instruction wait) { CoroutineHandler::Start(std::move(wait), nullptr, true, true); };
static_assert(kRepeats<Wait::Real> && !kRepeats<Routine> && !kRepeats<RoutineHandle>);

TEST(DelayedCalls, CanBeStoppedAndEndWithTheirOwner) {
  ExpectError("broken");
  SceneObject& owner = SceneObject::Make("Owner");
  Pass(0.02f);
  int rings = 0;
  const Action<> ring(nullptr, [&] {
    ++rings;
    throw std::runtime_error("broken");
  });
  RoutineHandle bell = DelayedCallHandler::InvokeRepeating(ring, 0.1f);
  const RoutineHandle owned =
      DelayedCallHandler::InvokeRepeating({&owner, [] { calls.push_back("owned"); }}, 0.02f);
  CoroutineHandler::Start(bell, Note("the bell is off"));
  // Shorter than a frame: it comes with the next one.
  EXPECT_FALSE(DelayedCallHandler::Invoke({&owner, [] { calls.push_back("at once"); }}, 0));
  Destroy(owner);
  Pass(0.3f);
  EXPECT_EQ(rings, 3);
  EXPECT_FALSE(owned);
  bell.Stop();
  Pass(0.3f);
  EXPECT_EQ(rings, 3);
  EXPECT_THAT(Taken(), ElementsAre("at once", "owned", "the bell is off"));

  EXPECT_THROW(DelayedCallHandler::Invoke(nullptr, 1), std::invalid_argument);
  EXPECT_THROW(DelayedCallHandler::InvokeRepeating(Note(""), 0), std::invalid_argument);
}

}  // namespace
}  // namespace JXT
