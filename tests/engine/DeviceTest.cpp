#include <gmock/gmock.h>

#include <thread>

#include "engine/base/Resources.h"
#include "engine/device/Device.h"
#include "engine/scene/World.h"
#include "tests/support/Calls.h"
#include "tests/support/Errors.h"

namespace engine {
namespace {

using testing::ElementsAre;

const Program::RunOnLoad late(Program::Moment::BeforeFirstScene, 1, "A",
                              [] { calls.push_back("late"); });
const Program::RunOnLoad second(Program::Moment::BeforeFirstScene, 0, "B",
                                [] { calls.push_back("second"); });
const Program::RunOnLoad broken(Program::Moment::BeforeFirstScene, 0, "Broken",
                                [] { throw std::runtime_error("broken"); });
const Program::RunOnLoad first(Program::Moment::BeforeFirstScene, 0, "A",
                               [] { calls.push_back("first"); });
const Program::RunOnLoad after(Program::Moment::AfterFirstScene, 0, "A",
                               [] { calls.push_back("after"); });

TEST(Program, RunsItsEntriesInAFixedOrder) {
  ExpectError("broken");
  RunEntries(Program::Moment::BeforeFirstScene);
  EXPECT_THAT(calls, ElementsAre("first", "second", "late"));
}

// Quits the game from its frame and is still whole while the rest of the frame runs.
class Door : public Component {
  SCENE(Door, Component)
  void OnFrame() override { Program::Quit(); }
  void OnLateFrame() override { calls.push_back("late frame"); }
  void OnDisabled() override {
    calls.push_back(Scene::BeingLeft() ? "left" : "disabled");
    Store::SetInt("doors", 1);
  }
};

TEST(Program, QuitsAfterTheFrameAndStoresWhatWasSetLast) {
  SceneObject::Make("Door").Add<Door>();
  Program::Leaving() += [] { calls.push_back("leaving"); };
  for (int i = 0; i < 5 && !Program::Quitting(); ++i) World::Get().Frame(0.02f);
  Program::Finish();
  Program::Finish();
  EXPECT_THAT(calls, ElementsAre("late frame", "leaving", "left"));
  EXPECT_THAT(*ReadFile(Folders::Persistent() + "/settings.json"), testing::HasSubstr("doors"));
}

TEST(Program, TellsAPauseOnceAndStoresTheSettings) {
  Program::Paused() += [](bool paused) {
    calls.push_back(paused ? "paused" : "back");
    Store::SetInt("pauses", 1);
  };
  for (bool paused : {false, true, true, false}) Program::SetPaused(paused);
  EXPECT_THAT(calls, ElementsAre("paused", "back"));
  EXPECT_TRUE(ReadFile(Folders::Persistent() + "/settings.json"));
}

TEST(Device, OpensOnlyLinksThatLeadToPages) {
  const std::vector<std::pair<std::string, bool>> links{
      {"https://example.org/a?b=1&c=$(d)", true},
      {"HTTP://example.org", true},
      {"market://details?id=a.b", true},
      {"file:///etc/passwd", false},
      {"javascript:alert(1)", false},
      {"https://", false},
      {"--help", false},
      {"https://a b", false},
      {"", false},
  };
  for (const auto& [link, opens] : links) {
    Device::OpenedLinks().clear();
    EXPECT_EQ(Device::OpenLink(link), opens) << link;
    EXPECT_EQ(Device::OpenedLinks().size(), opens ? 1u : 0u) << link;
  }
}

// In a window, a program named xdg-open gets the link as it is: no shell reads it.
TEST(Device, HandsLinksOverWithoutAShell) {
  const std::string folder = Folders::Cache();
  WriteFile(folder + "/xdg-open",
            "#!/bin/sh\nprintf '%s' \"$1\" > \"$0.tmp\"\nmv \"$0.tmp\" \"$0.seen\"\n");
  std::filesystem::permissions(folder + "/xdg-open", std::filesystem::perms::owner_all);
  const std::string path = std::getenv("PATH");
  setenv("PATH", (folder + ":" + path).c_str(), 1);
  Program::SetHeadless(false);
  const std::string link = "https://example.org/';touch$IFS/tmp/x;'";
  ASSERT_TRUE(Device::OpenLink(link));
  std::optional<std::string> seen;
  for (int i = 0; i < 1000 && !seen; ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
    seen = ReadFile(folder + "/xdg-open.seen");
  }
  EXPECT_EQ(seen, link);
  setenv("PATH", "", 1);
  EXPECT_FALSE(Device::OpenLink(link));
}

TEST(Plugins, AreHeardLaterOnTheMainThread) {
  EXPECT_THROW(Plugins::CallStatic("a.Review", "launch"), Plugins::Missing);
  Plugins::Listener answer;
  Plugins::Register("a.Review", "launch", [&](auto& arguments, auto& listener) {
    answer = listener;
    return arguments[0];
  });
  SceneObject& owner = SceneObject::Make("Owner");
  const auto main = std::this_thread::get_id();
  const Json result = Plugins::CallStatic(
      "a.Review", "launch", {5}, {&owner, [&](std::string name, std::vector<Json> arguments) {
                                    EXPECT_EQ(std::this_thread::get_id(), main);
                                    calls.push_back(name + arguments[0].dump());
                                  }});
  EXPECT_EQ(result, 5);
  std::thread([&] { answer("onComplete", {7}); }).join();
  EXPECT_THAT(calls, ElementsAre());
  Destroy(owner);
  World::Get().Frame(0.02f);
  EXPECT_THAT(calls, ElementsAre("onComplete7"));
  answer("onComplete", {8});
  World::Get().Frame(0.02f);
  EXPECT_EQ(calls.size(), 1u);
}

}  // namespace
}  // namespace engine
