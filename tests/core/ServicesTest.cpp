#include <gmock/gmock.h>

#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "core/Runtime/Services/AdsInterop.h"
#include "core/Runtime/Services/AgentObject.h"
#include "core/Runtime/Services/AnalyticsManager.h"
#include "core/Runtime/Services/AwakeStatic.h"
#include "core/Runtime/Services/BufferManager.h"
#include "core/Runtime/Services/ConstSettings.h"
#include "core/Runtime/Services/JXTDebug.h"
#include "core/Runtime/Services/JXTSettings.h"
#include "core/Runtime/Services/KeyListener.h"
#include "core/Runtime/Services/PauseManager.h"
#include "engine/scene/World.h"
#include "tests/support/Errors.h"
#include "tests/support/Frames.h"
#include "tests/support/OnAPhone.h"

namespace JXT {
namespace {

const OnAPhone kSuites{"StartUp", "Analytics"};

using testing::ElementsAre;
using testing::IsEmpty;

class Clerk : public AgentObject<Clerk> {};
class Porter : public AgentObject<Porter> {};

TEST(Agents, ThereIsOneWhichLivesOnTheHostAcrossScenes) {
  ExpectErrors({"impossible to destroy", "no template Nothing"});
  Scene::AddFolder(HOSPITAL_DATA_ROOT "/tests/scenes");
  EXPECT_FALSE(Clerk::Instance());
  Clerk::CheckAgent();
  Clerk::CheckAgent();
  const Ref<Clerk> first = Clerk::Instance();
  SceneObject::Make("Second").Add<Clerk>();
  Frames(1);
  EXPECT_TRUE(FindObject("Second"));
  EXPECT_EQ(FindAllInScenes<Clerk>().size(), 1u);
  ASSERT_TRUE(World::Get().OpenScene("Empty"));
  EXPECT_EQ(Clerk::Instance(), first);
  EXPECT_EQ(first->object().name(), "ServiceContainer");
  EXPECT_EQ(ServiceContainer::canvas().object().Path(), "ServiceContainer/ServiceCanvas");
  EXPECT_FALSE(Porter::CheckUIAgent("Nothing of that name"));

  Clerk::Destroy(ServiceContainer::container());  // refused: others live there too
  Frames(1);
  EXPECT_TRUE(Clerk::Instance());
  Destroy(ServiceContainer::container());
  Frames(1);
  EXPECT_FALSE(Clerk::Instance());
  Clerk::CheckAgent();
  EXPECT_TRUE(Clerk::Instance());
}

TEST(Pause, FollowsTheProgramUnlessTheGameOrAnAdvertHoldsIt) {
  Program::RunEntries(Program::Moment::AfterFirstScene);
  std::string heard;
  PauseManager::OnPause += Action<bool>(nullptr, [&](bool pause) { heard += pause ? '+' : '-'; });
  // Upper case switches on: the game's pause, the program's, an advert. After a step stands
  // whether it has begun or ended the pause.
  for (auto [steps, expected] : std::map<std::string, std::string>{{"Pp", "P+p-"},
                                                                   {"GGg", "G+Gg-"},
                                                                   {"GPpg", "G+Ppg-"},
                                                                   {"APpa", "APpa"},
                                                                   {"GPgp", "G+Pg-p"}}) {
    for (char step : steps) {
      heard += step;
      const bool on = step < 'a';
      if (step == 'G' || step == 'g') PauseManager::SetPause(on);
      if (step == 'P' || step == 'p') Program::SetPaused(on);
      if (step == 'A' || step == 'a') AdsInterop::SetFullscreenAdVisible(on);
    }
    EXPECT_EQ(std::exchange(heard, ""), expected) << steps;
    EXPECT_EQ(Time::Scale(), 1) << steps;
    EXPECT_FALSE(Listener::Paused()) << steps;
  }
}

TEST(Pause, StopsTimeAgainWhenSomethingElseSetsItGoing) {
  PauseManager::TogglePause();
  EXPECT_TRUE(Listener::Paused());
  Time::SetScale(1);
  Frames(2);
  EXPECT_EQ(Time::Scale(), 0);
  PauseManager::TogglePause();
  Frames(2);
  EXPECT_EQ(Time::Scale(), 1);
}

TEST(StartUp, AClosedGateStopsOnlyTheEntriesBehindIt) {
  ExpectError("SkipAwakeStatic");
  AwakeStatic::enabled = false;
  Program::RunEntries(Program::Moment::AfterFirstScene);
  Program::SetPaused(true);
  EXPECT_FALSE(PauseManager::IsPaused());
  std::string screen;
  AnalyticsManager::OnLogEvent += Action<const std::string&, const Json&>(
      nullptr, [&](const std::string&, const Json& fields) { screen = fields["message"]; });
  Scene::ActiveChanged()("", "MainMenu");
  EXPECT_EQ(screen, "MainMenu");
}

TEST(Keys, AreToldWhileTheyAreWatched) {
  std::vector<Key> pressed;
  Key heard = Key::Escape;
  KeyListener::OnKeyPressed() += Action<Key>(nullptr, [&](Key key) { pressed.push_back(key); });
  auto press = [&](Key key) {
    Keys::Press(key);
    Frames(2);
    Frames(2);
  };
  press(Key::Escape);
  press(Key::A);
  KeyListener::AddKey(Key::A, Action<Key>(nullptr, [&](Key key) { heard = key; }));
  KeyListener::RemoveKey(Key::Escape);
  press(Key::A);
  press(Key::Escape);
  EXPECT_THAT(pressed, ElementsAre(Key::Escape, Key::A));
  EXPECT_EQ(heard, Key::A);

  SceneLoaderBase::SwitchToScene("MainMenu");
  press(Key::A);
  EXPECT_EQ(pressed.size(), 2u) << "not during a scene change";
}

TEST(Settings, OfTheGameCanBeRead) {
  AwakeStatic::enabled = false;
  const JXTSettingsData& settings = JXTSettings::settings();
  EXPECT_TRUE(AwakeStatic::enabled) << "they open the gate of the start-up";
  EXPECT_THAT(SceneReport::All(), IsEmpty());
  EXPECT_THAT(settings.available_languages,
              ElementsAre(Languages::Language::English, Languages::Language::Russian));
  EXPECT_FALSE(JXTSettings::AllowedAssetBundles());
  EXPECT_TRUE(Scene::Exists(settings.first_scene_name));
  EXPECT_EQ(&JXTSettings::settings(), &settings);
}

TEST(Settings, ChooseTheContentVersion) {
  const uint32_t own = ConstSettings::GetVersionNumber();
  struct Case {
    int64_t custom;
    uint32_t version;
    std::string folder;
  };
  for (const Case& c :
       {Case{4294967295, 1, ""}, Case{0, own, std::to_string(own)}, Case{7, 7, "7"}}) {
    JXTSettingsData settings;
    settings.custom_global_assets_version = c.custom;
    EXPECT_EQ(settings.global_assets_version(), c.version);
    EXPECT_EQ(settings.global_assets_version_folder(), c.folder);
  }
}

TEST(DebugLog, WritesPlainLinesOnlyOfTheAreasThatAreOn) {
  ExpectError("broken");
  std::vector<std::string> lines;
  ListenToLog([&](LogLevel, const std::string& line) { lines.push_back(line); });
  JXTDebugExtensions::Log(JXTDebug::SceneLoader, "off");
  JXTSettings::settings().scene_loader_debug = true;
  JXTDebugExtensions::Log(JXTDebug::SceneLoader, "on by the settings");
  JXTDebugExtensions::SetEnabled(JXTDebug::SceneLoader, false);
  JXTDebugExtensions::Log(JXTDebug::SceneLoader, "off by hand");
  JXTDebugExtensions::Warning(JXTDebug::SceneLoader, "always");
  try {
    throw std::runtime_error("broken");
  } catch (...) {
    JXTDebugExtensions::Exception(JXTDebug::Audio, "clip");
  }
  EXPECT_THAT(lines, ElementsAre("JXT SceneLoader ► on by the settings", "JXT SceneLoader ► always",
                                 "JXT Audio ► clip runtime_error - broken\n^^^"));
}

TEST(Buffer, GivesAValueOnlyAsTheTypeThatWasStored) {
  BufferManager::SetVar("list", std::vector<int>{1, 2});
  EXPECT_EQ(BufferManager::GetVar("list", 5), 5);
  EXPECT_EQ(BufferManager::GetVar<std::vector<int>>("list").size(), 2u);
  BufferManager::SetVar("list", 3);
  EXPECT_EQ(BufferManager::GetVar("list", 5), 3);
  BufferManager::RemoveVar("list");
  EXPECT_EQ(BufferManager::GetVar<int>("list"), 0);

  const Ref<SceneObject> other = SceneObject::Make("Other");
  BufferManager::SetVar("toy", Ref<SceneObject>(SceneObject::Make("Toy")));
  EXPECT_EQ(BufferManager::GetVar("toy", other)->name(), "Toy");
  Destroy(*FindObject("Toy"));
  Frames(1);
  EXPECT_EQ(BufferManager::GetVar("toy", other), other);
}

TEST(Buffer, GivesASharedRecordAsConstAndAsItsBase) {
  struct Named {
    std::string name = "Caries";
  };
  struct Task {
    int steps = 3;
  };
  struct Visit : Named, Task {};
  const auto visit = std::make_shared<Visit>();
  BufferManager::SetVar("task", visit);
  EXPECT_EQ(BufferManager::GetVar<std::shared_ptr<Visit>>("task"), visit);
  EXPECT_EQ(BufferManager::GetVar<std::shared_ptr<const Task>>("task"), visit);
  EXPECT_EQ(BufferManager::GetVar<std::shared_ptr<int>>("task"), nullptr);
  BufferManager::SetVar("task", std::shared_ptr<Visit>());
  EXPECT_EQ(BufferManager::GetVar("task", visit), visit);
}

class Analytics : public testing::Test {
 protected:
  Analytics() {
    Program::RunEntries(Program::Moment::AfterFirstScene);
    AnalyticsManager::OnLogEvent +=
        [](const std::string&, const Json&) { throw std::runtime_error("a broken back end"); };
    AnalyticsManager::OnLogEvent += Action<const std::string&, const Json&>(
        nullptr, [this](const std::string& event, const Json& fields) {
          sent.push_back(event + " " + fields.dump());
        });
  }
  std::vector<std::string> Sent() { return std::exchange(sent, {}); }
  std::vector<std::string> sent;
};

TEST_F(Analytics, SendEventsWithTheirFields) {
  ExpectErrors({"Invalid parameter name", "a broken back end"});
  AnalyticsManager::Log(AnalyticsEvents::Custom, "");
  AnalyticsManager::Log(AnalyticsEvents::Custom, "12");
  AnalyticsManager::Log("level.done", "level", 3);
  AnalyticsManager::Log(std::string(40, 'x'), {{"a", 1}, {"b", "c"}});
  AnalyticsManager::Log(std::string(41, 'x'));
  AnalyticsManager::Log("");
  EXPECT_THAT(Sent(),
              ElementsAre("Custom null", R"(Custom {"message":"12"})", R"(level.done {"level":3})",
                          std::string(40, 'x') + R"( {"a":1,"b":"c"})"));
  Device::SetPlatform(Platform::Windows);
  AnalyticsManager::Log("On a desktop");
  EXPECT_THAT(Sent(), IsEmpty());
}

TEST_F(Analytics, ReadFieldsFromAText) {
  ExpectErrors({"two fields of one name", "a broken back end"});
  for (auto [text, fields] : std::map<std::string, std::string>{
           {"level:3;time:2.5;who:nurse", R"({"level":3,"time":2.5,"who":"nurse"})"},
           {";;a: 7 ;;", R"({"a":7})"},
           {"k:", R"({"message":"k"})"},
           {"n:-5;v:1.2.3", R"({"n":"-5","v":"1.2.3"})"},
           {"big:99999999999", R"({"big":"99999999999"})"},
           {"", "null"}}) {
    AnalyticsManager::LogEvent("e", text);
    EXPECT_THAT(Sent(), ElementsAre("e " + fields)) << text;
  }
  AnalyticsManager::LogEvent("e", "a:1;a:2");
  EXPECT_THAT(Sent(), IsEmpty());
}

TEST_F(Analytics, WriteFieldsAsATextAndCheckNames) {
  ExpectError("Invalid parameter name");
  EXPECT_EQ(AnalyticsManager::ConvertFieldsToString({{"level", 3}, {"mode", "easy"}}),
            "level:3;mode:easy");
  EXPECT_EQ(AnalyticsManager::ConvertFieldsToString(nullptr), "");
  EXPECT_TRUE(AnalyticsManager::validateParam("level_done"));
  EXPECT_FALSE(AnalyticsManager::validateParam("level.done"));
}

TEST_F(Analytics, TellWhichScreenIsSeen) {
  ExpectError("a broken back end");
  AnalyticsManager::game_mode = 2;
  Scene::ActiveChanged()("", "None");
  Scene::ActiveChanged()("", "MainMenu");
  AnalyticsManager::OnScreenViewLog += [](std::string& screen, const std::string&) { screen = ""; };
  Scene::ActiveChanged()("", "Bath");
  EXPECT_THAT(Sent(), ElementsAre(R"(LogScreen {"message":"MainMenu_2"})"));
}

}  // namespace
}  // namespace JXT
