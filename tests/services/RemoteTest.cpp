#include <gmock/gmock.h>

#include "Game/Scripts/RemoteConfig/RemoteConfigScript.h"
#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "core/Runtime/Services/AnalyticsManager.h"
#include "engine/device/ScriptedClients.h"
#include "services/AnalyticsBackend.h"
#include "services/RemoteConfig.h"
#include "tests/Game/GeneralExamination/Examination.h"
#include "tests/support/OnAPhone.h"

namespace JXT {
namespace {

const OnAPhone kSuites{"RemoteValues", "AnalyticsClient"};

using AnalyticsLog::AnalyticsBackend;
using Services::RemoteConfig;
using testing::ElementsAre;

TEST(RemoteRecords, AreTheBuiltInOnesWithoutAService) {
  Play play("InitScene");
  play.WaitForScene("MainMenu");
  const auto remote = RemoteConfigScript::Instance();
  EXPECT_TRUE(remote->NoADSSettings->isNoADSSettings);
  EXPECT_FALSE(remote->NewTutorialSetting->isNewTutorialSetting);
  EXPECT_FALSE(remote->NewFirstTreatmentSetting->isNewFirstTreatmentSetting);
  EXPECT_FALSE(Store::Has("NoADSSettings"));
}

TEST(RemoteRecords, OfTheLastRunOutliveAFailedFetch) {
  Clients::Use<RemoteSettings, ScriptedRemoteSettings>().reachable = false;
  Store::SetText("Test", R"({"isTest":true})");
  Store::SetText("NoADSSettings", "{broken");
  Play play("InitScene");
  play.Wait(1);
  EXPECT_TRUE(RemoteConfigScript::Instance()->Test->isTest);
  EXPECT_TRUE(RemoteConfigScript::Instance()->NoADSSettings->isNoADSSettings);
}

TEST(RemoteRecords, ABadTextLeavesTheGoodValueAndTheOtherRecords) {
  const std::map<std::string, std::pair<std::string, std::string>> bad{
      {"Test", {"isTest", "{\"isTest\": fal"}},
      {"NewTutorialSetting", {"isNewTutorialSetting", R"({"isNewTutorialSetting": "no"})"}},
      {"NoFirstADSSettings", {"isNoFirstADSSettings", "{" + std::string(100000, ' ') + "}"}},
      {"Global",
       {"internetConnectionForStart", std::string(30000, '[') + std::string(30000, ']')}}};
  auto& client = Clients::Use<RemoteSettings, ScriptedRemoteSettings>();
  const auto good = [](const std::string& field) { return Json{{field, true}}.dump(); };
  for (const auto& [key, row] : bad) {
    Store::SetText(key, good(row.first));
    client.fetched[key] = row.second;
  }
  client.fetched["MinigameSettings"] = R"({"other": 1, "isMinigameSettings": true})";
  client.fetched["Events"] = R"({"events_cfg": {"Events": [{"ID": 4}], "EventDays": 2}})";
  Play play("InitScene");
  play.Wait(1);

  const auto remote = RemoteConfigScript::Instance();
  for (const auto& [key, row] : bad) EXPECT_EQ(Store::GetText(key), good(row.first));
  EXPECT_TRUE(remote->Test->isTest && remote->NewTutorialSetting->isNewTutorialSetting &&
              remote->Global->internetConnectionForStart);
  EXPECT_TRUE(remote->MinigameSettings->isMinigameSettings);
  EXPECT_EQ(Store::GetText("MinigameSettings"), good("isMinigameSettings"));
  EXPECT_EQ(Store::GetText("NoADSSettings"), good("isNoADSSettings"))
      << "missing: the built-in one";
  EXPECT_EQ(
      Store::GetText("Events"),
      R"({"events_cfg":{"EventDays":2,"OffsetDays":0,"CycleEvents":true,"StartDate":"10.05.2025",)"
      R"("EventOrder":[],"Events":[{"ID":4,"Enable":false,"GoalProgress":0}]}})");
}

TEST(RemoteValues, AreReadByKindOnceTheyHaveCome) {
  Clients::Use<RemoteSettings, ScriptedRemoteSettings>().fetched = {
      {"n", "12"}, {"huge", "4000000000"}, {"on", "True"}, {"table", R"({"a": 1})"}};
  BarePlay play("Empty");
  std::string order;
  RemoteConfig::Update({&Scene::Active(), [&] { order += "1"; }});
  RemoteConfig::Update({&Scene::Active(), [&] { order += "2"; }});
  EXPECT_FALSE(RemoteConfig::IsUpdated());
  play.Wait(0.2f);
  RemoteConfig::Update({&Scene::Active(), [&] { order += "3"; }});
  EXPECT_EQ(order, "123");
  EXPECT_EQ(RemoteConfig::GetInt("n", -1), 12);
  for (const char* key : {"huge", "on", "missing"}) EXPECT_EQ(RemoteConfig::GetInt(key, -1), -1);
  EXPECT_TRUE(RemoteConfig::GetBool("on"));
  EXPECT_EQ(RemoteConfig::GetDictionary("table")["a"], 1);
  EXPECT_ANY_THROW(RemoteConfig::GetString("missing", "", true));
}

// --- Analytics ---

std::vector<std::string> Lines(const ScriptedAnalytics& client) {
  std::vector<std::string> lines;
  for (const auto& [name, fields] : client.events) lines.push_back(name + " " + fields.dump());
  return lines;
}

TEST(AnalyticsClient, HearsOfAPlayedRoom) {
  const auto& client = Clients::Use<Analytics, ScriptedAnalytics>();
  Tavimor::Examination play("Empty");
  SceneLoaderBase::SwitchToScene("XrayMRI");
  play.WaitFor(play.patient);
  play.Wait(1);
  PlayThroughScanner(play, play.patient);
  play.LeaveByFinalPanel("HospitalHallZeroFloor");
  EXPECT_THAT(
      Lines(client),
      ElementsAre(
          R"(ScreenView {"ScreenClass":"game.scene","ScreenName":"XrayMRI"})",
          R"(ScreenView {"ScreenClass":"game.scene","ScreenName":"HospitalHallZeroFloor"})"));
}

TEST(AnalyticsClient, GetsOnlyWhatItCanTake) {
  const auto& client = Clients::Use<Analytics, ScriptedAnalytics>();
  std::string hundred;
  for (int i = 0; i < 100; ++i) hundred += "ж";
  AnalyticsBackend::Log(std::string(45, 'e'), nullptr);
  AnalyticsBackend::Log(
      "Step", {{"none", nullptr}, {"x", 1.5}, {"on", true}, {"text", "  " + hundred + "жж"}});
  AnalyticsBackend::Log("LogScreen", {{"level", 2}, {"message", "Hall"}});
  AnalyticsBackend::Log("LogScreen", {{"level", 2}});
  ExpectError("message");
  EXPECT_THAT(
      Lines(client),
      ElementsAre(std::string(40, 'e') + " null",
                  R"(Step {"none":0,"x":1.5,"on":"True","text":")" + hundred + "\"}",
                  R"(ScreenView {"ScreenClass":"game.scene","ScreenName":"Hall","level":2})"));
}

TEST(AnalyticsClient, HearsOfNoScreenInARunThatIsNotDrawn) {
  const auto& client = Clients::Use<Analytics, ScriptedAnalytics>();
  Clients::Use<RemoteSettings, ScriptedRemoteSettings>().fetched = {
      {"\xD0\xA1uttingScreenViewEvent", "2000000000"}};
  Play play("Empty");
  play.Wait(0.2f);
  AnalyticsManager::Log(AnalyticsEvents::LogScreen, "Hall");
  AnalyticsManager::Log("Step");
  EXPECT_THAT(Lines(client), ElementsAre("Step null"));
}

}  // namespace
}  // namespace JXT
