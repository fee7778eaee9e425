#include <gmock/gmock.h>

#include <thread>

#include "engine/device/Clients.h"
#include "engine/device/ScriptedClients.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::Pair;

// Every answer comes in a later frame than its question, whatever the client does.
TEST(Clients, AnswerAfterTheCallThatAsked) {
  SceneObject& owner = SceneObject::Make("Owner");
  std::vector<std::string> heard;
  auto hear = [&](const std::string& what) {
    return [&heard, what](auto&&...) { heard.push_back(what); };
  };
  Clients::Get<Adverts>().Begin({&owner, hear("begun")}, {&owner, hear("report")});
  Clients::Get<RemoteSettings>().Fetch({&owner, hear("fetched")});
  Clients::Get<SignIn>().Begin({&owner, hear("signed in")});
  Plugins::CallStatic(
      "com.vaverirera.appupdate.AppUpdateBridge", "check", {},
      {&owner, [&](std::string name, std::vector<Json>) { heard.push_back(name); }});
  EXPECT_THAT(heard, ElementsAre());
  World::Get().Frame(0.02f);
  EXPECT_THAT(heard, ElementsAre("begun", "fetched", "signed in", "onSkippedAppUpdate"));
}

TEST(Clients, MayReportFromAnyThread) {
  SceneObject& owner = SceneObject::Make("Owner");
  auto& adverts = Clients::Use<Adverts, ScriptedAdverts>();
  std::vector<AdReport> heard;
  Clients::Get<Adverts>().Begin({}, {&owner, [&](AdReport report) { heard.push_back(report); }});
  std::thread([&] {
    adverts.report({AdKind::Banner, AdReport::What::Impression, "Network", "7"});
  }).join();
  EXPECT_EQ(heard.size(), 0u);
  World::Get().Frame(0.02f);
  ASSERT_EQ(heard.size(), 1u);
  EXPECT_EQ(heard[0].text, "Network");
}

TEST(Clients, PartsOfTheDeviceNoteWhatTheyAreAsked) {
  const std::string name = "com.vaverirera.nativevibration.Vibration";
  EXPECT_EQ(Plugins::CallStatic(name, "Vibrate", {20}), nullptr);
  ScriptedPart vibration(name, {"Vibrate", "Stop"});
  Plugins::CallStatic(name, "Vibrate", {20});
  Plugins::CallStatic(name, "Stop");
  EXPECT_THAT(vibration.calls,
              ElementsAre(Pair("Vibrate", ElementsAre(Json(20))), Pair("Stop", ElementsAre())));
}

}  // namespace
}  // namespace engine
