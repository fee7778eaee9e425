#include "core/Runtime/SceneManagement/DoSmoothInstruction.h"
#include "core/Runtime/SceneManagement/Loadable.h"
#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "tests/support/Play.h"

namespace JXT {
namespace {

enum class Way { Ends, Throws, StaysSilent, IsDisposedOf };

struct Work : LoadableObject {
  explicit Work(Way way, float share = 0) : LoadableObject("work"), way(way), share(share) {}
  float progress() const override { return share; }
  Routine GetInstruction() override {
    co_yield RealSeconds(0.1f);
    if (way == Way::Throws) throw std::runtime_error("broken");
    if (way == Way::IsDisposedOf) SceneLoaderBase::RemoveLoadable("work");
    while (way != Way::Ends) co_yield NextFrame();
  }
  Way way;
  float share;
};

TEST(QueuedLoad, LetsTheSceneChangeGoOnHoweverItEnds) {
  ExpectErrors({"Nothing is heard of the load", "broken"});
  Play play("Empty");
  std::string scene = "Empty";
  for (const Way way : {Way::Ends, Way::Throws, Way::StaysSilent, Way::IsDisposedOf}) {
    for (const bool startsItself : {false, true}) {
      SCOPED_TRACE(Join("way ", static_cast<int>(way), startsItself ? ", by itself" : ""));
      const auto work = std::make_shared<Work>(way, NAN);
      startsItself ? work->LoadOnZeroScene() : work->LoadForNextScene();
      play.Wait(startsItself ? 1 : 0);
      scene = scene == "Empty" ? "Other" : "Empty";
      SceneLoaderBase::SwitchToScene(scene, 0);
      play.WaitForScene(scene, way == Way::StaysSilent ? 32 : 1);
      EXPECT_TRUE(work->isDone());
      play.Wait(0.1f);
    }
  }
}

TEST(QueuedLoad, MovesTheBarWithoutAJump) {
  ExpectError("no exception");
  Play play("Empty");
  for (int i = 0; i < 3; ++i) std::make_shared<Work>(Way::Ends, 1.0f)->LoadForNextScene();
  std::vector<float> bar;
  SceneLoaderBase::OnLoadProgressChange +=
      Action<float>(nullptr, [&](float progress) { bar.push_back(progress); });
  SceneLoaderBase::OnLoadProgressChange += Action<float>([](float) { throw std::string("bar"); });
  std::vector<float> behind;  // hears it all, whatever the one before it does
  SceneLoaderBase::OnLoadProgressChange +=
      Action<float>(nullptr, [&](float progress) { behind.push_back(progress); });
  SceneLoaderBase::SwitchToScene("Other", 0);
  play.WaitForScene("Other");
  EXPECT_EQ(bar, behind);
  ASSERT_GT(bar.size(), 10u);
  for (size_t i = 2; i + 3 < bar.size(); ++i) {
    EXPECT_GE(bar[i], bar[i - 1]);
    EXPECT_LE(bar[i], bar[i - 1] + Player::kFrame * 1.01f);
  }
}

TEST(QueuedLoad, CanBeNecessaryForSomeScenesOnly) {
  Play play("Empty");
  const auto work = std::make_shared<Work>(Way::Ends);
  work->SetNecessaryFor({"Dialog"});
  for (const char* scene : {"Other", "Dialog"}) {
    SceneLoaderBase::SwitchToScene(scene, 0);
    play.WaitForScene(scene);
    play.Wait(0.1f);
    EXPECT_EQ(work->isDone(), scene == std::string("Dialog"));
  }
}

TEST(QueuedLoad, TellsBytesAndKnowsAddresses) {
  EXPECT_EQ(LoadableObject::BytesToString(1536, 3407872), "0/3.25 Mb");
  EXPECT_EQ(LoadableObject::BytesToString(0, 500), "0/500 b");
  EXPECT_EQ(LoadableObject::BytesToString(1024, 1024), "1/1 Kb");
  EXPECT_EQ(LoadableObject::BytesToString(0, 0), "0/0 b");
  for (const auto& [address, valid] : std::map<std::string, bool>{{"https://a.example/x", true},
                                                                  {"https://a.example?x", true},
                                                                  {"http://a.example/x", false},
                                                                  {"https:///x", false},
                                                                  {"https://a b/x", false},
                                                                  {"Text/English", false},
                                                                  {"", false}}) {
    EXPECT_EQ(LoadableObject::IsValidURL(address), valid) << address;
  }
}

TEST(SmoothInstruction, RunsAtConstantSpeedBackAndForth) {
  Play play("Empty");
  Time::SetScale(0);
  std::vector<float> way;
  bool complete = false;
  StartProgramRoutine(
      DoSmoothInstruction(0, 1, 0.06f, Action<float>(nullptr, [&](float at) { way.push_back(at); }))
          .SetUnscaleTime(true)
          .SetLoop(2, true)
          .OnComplete({nullptr, [&] { complete = true; }}));
  play.Wait(1);
  ASSERT_EQ(way.size(), 6u);
  EXPECT_NEAR(way[0], 1 / 3.0f, 0.01f);
  EXPECT_EQ(way[2], 1);
  EXPECT_NEAR(way[3], 2 / 3.0f, 0.01f);
  EXPECT_EQ(way[5], 0);
  EXPECT_TRUE(complete);
}

}  // namespace
}  // namespace JXT
