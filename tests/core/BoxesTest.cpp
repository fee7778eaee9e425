#include "audio/AudioController.h"
#include "core/Runtime/GUI/DialoguePanel.h"
#include "core/Runtime/GUI/OrderedGameObject.h"
#include "core/Runtime/GUI/ServiceMessage.h"
#include "core/Runtime/GUI/SmartAspectRatio.h"
#include "core/Runtime/GUI/WarningPanel.h"
#include "core/Runtime/HiddenMenu/HiddenInformation.h"
#include "core/Runtime/HiddenMenu/HiddenMenuExtension.h"
#include "core/Runtime/HiddenMenu/TestHelper.h"
#include "core/Runtime/Network/NetworkReachabilityHandler.h"
#include "core/Runtime/Network/NoInternetPlug.h"
#include "core/Runtime/Services/AdsInterop.h"
#include "core/Runtime/Services/CoroutineHandler.h"
#include "core/Runtime/Services/JXTSettings.h"
#include "core/Runtime/Services/PauseManager.h"
#include "engine/base/StoredFiles.h"
#include "engine/drawing/Quality.h"
#include "engine/interface/Layout.h"
#include "tests/support/Given.h"
#include "tests/support/Play.h"

namespace JXT {
namespace {

// --- Ordered views ---

struct View : Object, IOrderedView {
  void OnVisibilityChanged(bool now) override {
    if (breaks) throw std::runtime_error("broken view");
    visible = now;
    if (!now && leavesWhenHidden) OrderedViewsManager::RemoveView(this);
  }
  bool visible = false, breaks = false, leavesWhenHidden = false;
};

TEST(OrderedViews, OnlyTheHighestOrderIsSeen) {
  // "A5" adds A with order 5, "A" on top of all; "-A" removes it, "~A" destroys it, "!" and "." are
  // an advert that comes and goes.
  const std::vector<std::pair<std::string, std::string>> rows{
      {"A10 B10", "AB"},     {"A10 B10 C", "C"},    {"A10 B10 C -C", "AB"}, {"A10 B5", "A"},
      {"A10 B5 -A", "B"},    {"A10 B3 C5 -A", "C"}, {"A B A", "A"},         {"A B B", "B"},
      {"A10 B5 B5 -A", "B"}, {"A10 B !", ""},       {"A10 B ! .", "B"},     {"A10 B ~B C5", "A"},
      {"A B C -B -C", "A"},  {"A10 B20 A30", "A"},
  };
  for (const auto& [steps, expected] : rows) {
    std::map<char, std::unique_ptr<View>> views;
    std::istringstream all(steps);
    for (std::string step; all >> step;) {
      const char first = step[0], name = std::isalpha(first) ? first : step.back();
      auto& view = views[name];
      if (!view) view = std::make_unique<View>();
      if (first == '-') {
        OrderedViewsManager::RemoveView(view.get());
        view->visible = false;  // it isn't told
      } else if (first == '~') {
        view = nullptr;
      } else if (first == '!' || first == '.') {
        AdsInterop::SetFullscreenAdVisible(first == '!');
      } else {
        OrderedViewsManager::AddView(view.get(), std::atoi(step.c_str() + 1));
      }
    }
    std::string seen;
    for (const auto& [name, view] : views) {
      if (view && view->visible) seen += name;
    }
    EXPECT_EQ(seen, expected) << steps;
    AdsInterop::SetFullscreenAdVisible(false);
    for (const auto& [name, view] : views) {
      if (view) OrderedViewsManager::RemoveView(view.get());
    }
  }
}

TEST(OrderedViews, ComeAndGoWhileTheyAreTold) {
  ExpectError("broken view");
  View low, leaving, broken, top;
  OrderedViewsManager::AddView(&low, 1);
  OrderedViewsManager::AddView(&leaving, 2);
  broken.breaks = true;
  OrderedViewsManager::AddView(&broken, 3);  // dropped at once
  EXPECT_TRUE(leaving.visible);
  leaving.leavesWhenHidden = true;
  OrderedViewsManager::AddView(&top);
  EXPECT_FALSE(leaving.visible);
  OrderedViewsManager::RemoveView(&top);
  EXPECT_TRUE(low.visible);
  EXPECT_FALSE(leaving.visible);
}

// --- Boxes ---

TEST(WarningPanel, TheNewestIsSeenAndItsButtonsWorkOnce) {
  Play play("Empty");
  int accepted = 0;
  WarningPanel& first = WarningPanel::Show("first", false).OnCancel();
  WarningPanel& second = WarningPanel::Show("second", false)
                             .OnAccept({&first, [&] { ++accepted; }})
                             .SetToggle("Sure?", nullptr, false);
  play.Wait(0.5f);
  EXPECT_FALSE(first.object().active());

  play.Tap("Toggle");
  EXPECT_EQ(second.TryGetToggleValue(), true);
  play.Tap("Message");  // the paper itself does nothing
  play.Tap("Accept");
  play.Tap("Accept");
  EXPECT_EQ(accepted, 1);
  EXPECT_EQ(WarningPanel::Current(), &first);
  play.Wait(0.6f);
  EXPECT_TRUE(first.object().active());
  WarningPanel::Hide();
  play.Wait(0.6f);
  EXPECT_FALSE(WarningPanel::IsShown());
  EXPECT_FALSE(play.Has("WarningPanel"));
}

TEST(WarningPanel, TellsOnceThatNothingCanBeSaved) {
  ExpectError("Can't write");
  Play play("Empty");
  std::filesystem::create_directories(Folders::Persistent() + "/settings.json/locked");
  Store::SetInt("Coins", 5);
  Store::Save();
  WaitForStoredFiles();
  for (const bool told : {true, false}) {
    World::Get().OpenScene("Other");
    play.Wait(1);
    EXPECT_EQ(WarningPanel::IsShown(), told);
    WarningPanel::Hide();
    play.Wait(1);
  }
}

TEST(WarningPanel, NamesTheFileThatCouldNotBeRead) {
  ExpectError("can't be read");
  WriteFile(Folders::Persistent() + "/settings.json", "{\"Coins\": 9");
  Play play("Empty");
  World::Get().OpenScene("Other");
  play.Wait(1);
  EXPECT_THAT(play.TextOf("WarningPanel/Box/Message"),
              testing::HasSubstr("/settings.json.unreadable-1"));
}

TEST(WarningPanel, ClosesItselfInRealTime) {
  Play play("Empty");
  PauseManager::SetPause(true);
  WarningPanel::ShowPleaseWait().HideMessage(3);
  play.Wait(2.9f);
  EXPECT_TRUE(WarningPanel::IsShown());
  play.Wait(0.2f);
  EXPECT_FALSE(WarningPanel::IsShown());
}

TEST(ServiceMessage, ALaterOneWithoutATimeStays) {
  Play play("Empty");
  ServiceMessage::Show("short", 2);
  ServiceMessage::Show("long").SetPosition(Align::LowerRight);
  play.Wait(3);
  EXPECT_TRUE(play.Has("ServiceMessage"));
  EXPECT_EQ(ServiceMessage::Instance()->Get<RectTransform>()->anchorMin(), Vec2(1, 0));
  ServiceMessage::Hide(1);
  play.Wait(1.1f);
  EXPECT_FALSE(play.Has("ServiceMessage"));
}

TEST(WaitForNetwork, TellsWhatIsMissing) {
  Play play("Empty");
  Device::SetReachability(Reachability::None);
  auto wait = CoroutineHandler::Start(NetworkReachabilityHandler::WaitAllowLoading());
  EXPECT_FALSE(WarningPanel::IsShown());  // it may only have been a moment
  play.Wait(0.1f);
  EXPECT_TRUE(WarningPanel::IsShown());

  NetworkReachabilityHandler::isUseWiFiOnly = true;
  Device::SetReachability(Reachability::MobileData);
  play.Wait(1);
  EXPECT_TRUE(wait.running());
  play.Tap("Toggle");  // other networks will do, too
  play.Tap("Accept");
  play.Wait(0.1f);
  EXPECT_FALSE(wait.running());
  EXPECT_FALSE(WarningPanel::IsShown());
}

Routine LoadPack() { co_yield NetworkReachabilityHandler::WaitAllowLoading(); }

TEST(WaitForNetwork, TakesItsBoxAwayWhenTheLoadIsGivenUp) {
  Play play("Empty");
  Device::SetReachability(Reachability::None);
  auto load = CoroutineHandler::Start(LoadPack());
  play.Wait(0.1f);
  EXPECT_TRUE(WarningPanel::IsShown());
  load.Stop();
  play.Wait(0.1f);
  EXPECT_FALSE(WarningPanel::IsShown());
}

TEST(NoInternetPlug, CoversWhatNeedsTheNetwork) {
  Play play("MainMenu");
  SceneObject& guard =
      CanvasConstructor::AddObject("Guard", ServiceContainer::canvas(), Vec2(0), Vec2(1)).object();
  CanvasConstructor::AddObject("Plug", *guard.Get<RectTransform>(), Vec2(0), Vec2(1))
      .object()
      .Add<Image>();
  Given<Utility::NoInternetPlug>(guard, {{"plug", "Plug"}});
  for (const Reachability network : {Reachability::None, Reachability::LocalNetwork}) {
    Device::SetReachability(network);
    play.Wait(1.1f);
    EXPECT_EQ(Fingers::ObjectAt(play.ScreenPoint("Play"))->name() == "Plug",
              network == Reachability::None);
  }
}

// --- The main menu and the pause ---

TEST(QuitMenu, TheBackKeyAsksAndTakesTheQuestionBack) {
  Play play("MainMenu");
  play.Press(Key::Escape);
  play.Wait(0.6f);
  ASSERT_TRUE(play.Has("WarningPanel"));
  play.Press(Key::Escape);
  play.Wait(0.6f);
  EXPECT_FALSE(play.Has("WarningPanel"));

  play.Press(Key::Escape);
  play.Wait(0.6f);
  play.Tap(Vec2(7, -4));  // beside the box
  play.Wait(0.6f);
  EXPECT_FALSE(play.Has("WarningPanel"));
  EXPECT_FALSE(Program::Quitting());

  play.Press(Key::Escape);
  play.Wait(0.6f);
  play.Tap("Accept");
  EXPECT_TRUE(Program::Quitting());
}

TEST(SettingsPanel, OpensAndClosesByTouch) {
  JXTSettings::settings().android_terms_url = "https://tavimor.example/terms";
  Play play("MainMenu");
  EXPECT_FALSE(play.Has("Blocker"));
  const Vec2 button = play.MiddleOf("Settings");
  play.Tap(button);
  play.Hold(Vec2(6, -4), 0.3f);                // pressed too early
  play.Hold(button + Vec2(0.6f, 0.3f), 0.2f);  // pressed twice
  play.Wait(0.5f);
  ASSERT_TRUE(play.Has("Blocker"));
  EXPECT_FALSE(play.Has("Privacy")) << "there is no such page";
  play.Tap("Greeting/Pimsy");  // belongs to the panel, though it looks out above it
  play.Wait(0.5f);
  play.Tap("Terms");
  EXPECT_EQ(Device::OpenedLinks().size(), 1u);
  for (int press = 0; press < 2; ++press) {
    play.Tap(button);
    play.Wait(0.5f);
    EXPECT_FALSE(play.Has("Blocker"));
  }
  play.Wait(0.5f);

  // Switched off on its way, it has arrived when it comes back.
  play.Tap("Settings");
  const auto panel = FindInScenes<SettingsPanel>();
  panel->ShowPannel(false);
  panel->object().SetActive(false);
  panel->object().SetActive(true);
  EXPECT_FALSE(play.Has("Blocker"));
}

TEST(SettingsPanel, IsOpenedBySceneDataToo) {
  Play play("MainMenu");
  Given<Button>(SceneObject::Make("Opener"),
                Json::parse(R"({"OnClick": [["SettingsPanel.ShowPannel", true]]})"))
      .OnClick();
  EXPECT_TRUE(FindInScenes<SettingsPanel>()->isVisible());
}

TEST(PausePanel, FollowsThePauseAndEndsItWithTheScene) {
  Play play("Pause");
  Device::SetSleepTimeout(60);
  play.Press(Key::Escape);
  play.Wait(0.5f);
  EXPECT_TRUE(PauseManager::IsPaused());
  EXPECT_EQ(Device::SleepTimeout(), Device::kNeverSleep);
  ASSERT_TRUE(play.Has("GoOn"));
  play.Tap("GoOn");
  play.Wait(0.5f);
  EXPECT_FALSE(PauseManager::IsPaused());
  EXPECT_FALSE(play.Has("GoOn"));

  const Vec2 button = play.MiddleOf("Pause");
  for (const bool opens : {true, false}) {
    for (int press = 0; press < 2; ++press) {
      play.Tap(button);
      play.Wait(0.5f);
      EXPECT_EQ(PauseManager::IsPaused(), opens);
    }
    play.Wait(0.5f);
  }

  play.Tap("Pause");
  Scene::Load("Empty");
  play.WaitForScene("Empty");
  EXPECT_FALSE(PauseManager::IsPaused());
  EXPECT_EQ(Time::Scale(), 1);
  EXPECT_EQ(Device::SleepTimeout(), 60);
}

// --- The tester menu ---

const Utility::HiddenMenuExtension kBroken(Utility::HiddenMenuExtension::BuildInfo, "Broken",
                                           [](std::string& text) {
                                             text += "half a line";
                                             throw std::runtime_error("no information");
                                           });

void TapLabel(Play& play, const std::string& label) {
  for (const auto& button : FindAllInScenes<Button>()) {
    const auto text = button->GetInChildren<Text>();
    if (text && text->text() == label) return play.Tap(button->object());
  }
  ADD_FAILURE() << label;
}

TEST(TesterMenu, OpensBySixTapsAndThePin) {
  ExpectError("no information");
  Play play("MainMenu");
  for (int i = 0; i < 5; ++i) play.Tap("TesterSpot");
  play.Wait(9);
  for (int i = 0; i < 5; ++i) play.Tap("TesterSpot");
  EXPECT_FALSE(play.Has("AccessGate"));
  play.Tap("TesterSpot");
  ASSERT_TRUE(play.Has("AccessGate"));
  EXPECT_TRUE(play.Has("Hospital"));  // a child who has found it loses nothing

  play.Press(Key::Escape);
  play.Wait(0.1f);
  EXPECT_FALSE(play.Has("AccessGate"));
  EXPECT_FALSE(WarningPanel::IsShown());
  HiddenInformation::ShowAccessWindow();

  const auto gate = FindInScenes<AccessGateWindow>();
  const auto input = gate->GetInChildren<InputField>();
  input->SetText("1234");
  gate->CheckValidPassword();
  EXPECT_TRUE(play.Has("AccessGate"));
  input->SetText("9a184");
  gate->CheckValidPassword();
  play.WaitForScene("HiddenMenu");
  play.Wait(0.1f);
  EXPECT_FALSE(play.Has("Hospital"));
  for (const auto& text : FindAllInScenes<Text>()) {
    EXPECT_EQ(text->text().find("half a line"), std::string::npos);
  }

  Store::SetInt("Coins", 5);
  TapLabel(play, "Clear data");
  EXPECT_TRUE(Store::Has("Coins"));  // it asks first
  play.Wait(0.5f);
  play.Tap("Accept");
  EXPECT_FALSE(Store::Has("Coins"));
  play.Wait(0.6f);

  play.Tap("Less");
  EXPECT_EQ(Store::GetInt("QualitySettingsLevel"), Quality::highest - 1);
  play.Tap("More");
  play.Tap("More");  // there is no higher one
  play.Tap("Less");
  TapLabel(play, "Close");
  play.WaitForScene("MainMenu");
  EXPECT_EQ(Quality::level(), Quality::highest - 1);
}

TEST(TesterMenu, ScrollsInsideTheSafeAreaWhenItsRowsAreMany) {
  ExpectError("no information");
  Screen::SetSafeArea({{100, 0}, Screen::Size()});
  Play play("Empty");
  Ref<RectTransform> column;
  HiddenInformation::onCreateGUI +=
      Action<RectTransform&>(nullptr, [&](RectTransform& it) { column = it; });
  EXPECT_FALSE(HiddenInformation::isOpened);
  HiddenInformation::ShowWindow("Empty");
  play.Wait(0.2f);
  EXPECT_TRUE(HiddenInformation::isOpened);
  const RectTransform& area = *column->GetInParents<HiddenWindow>()->mainScrollRect;
  EXPECT_NEAR(play.ScreenPoint(area.object()).x, Screen::Size().x / 2 + 50, 1);
  play.Thing("Ads Manager").SetActive(false);  // fills a screen by itself
  play.Wait(0.2f);
  EXPECT_FALSE(play.Has("RectView/Bar"));

  RectTransform& row = CanvasConstructor::AddHorizontal(*column, 900);
  InputField& field = CanvasConstructor::AddInputField(row);
  field.SetText("any text");
  for (int i = 0; i < 3; ++i) CanvasConstructor::AddText(row, "wide");
  play.Wait(0.2f);
  EXPECT_EQ(field.text(), "any text");
  EXPECT_LT(field.Get<RectTransform>()->size().x, area.size().x / 4);
  EXPECT_TRUE(play.Has("RectView/Bar"));
}

TEST(TestHelper, ShowsTheErrorsOfItsOwnTimeFromTheirEnd) {
  ExpectError("seen");
  Play play("Empty");
  TestHelper::Switch(true);
  TestHelper::Switch(false);
  play.Wait(0.1f);
  LogError("unseen");
  TestHelper::Switch(true);
  for (int i = 0; i < 40; ++i) LogError("seen");
  play.Wait(1.1f);
  TapLabel(play, "ERRORS: 40");
  play.Wait(0.5f);
  const auto log = FindInScenes<ScrollView>();
  ASSERT_TRUE(log);
  EXPECT_GT(log->content()->size().y, log->Get<RectTransform>()->size().y);
  EXPECT_NEAR(log->position().y, 0, 0.01f);
}

TEST(TestHelper, MakesTheGameFasterWithItsSounds) {
  Play play("Empty");
  const auto* effects = AudioController::GetGroup(StreamGroup::FX);
  TestHelper::Switch(true);
  play.Wait(0.1f);
  EXPECT_FALSE(effects->HandleTimeScale());
  FindInScenes<Slider>()->Set(3.7f);
  EXPECT_EQ(Time::Scale(), 1.5f);
  EXPECT_TRUE(effects->HandleTimeScale());
}

// --- Screens of other shapes ---

TEST(SmartAspectRatio, ZoomsByTheScreensShape) {
  struct Row {
    int width, height;
    float size;
  };
  for (const Row& row :
       {Row{1920, 1080, 5}, {2160, 1080, 4.7059f}, {2560, 1600, 5.5556f}, {1280, 1024, 5}}) {
    Screen::SetSize(row.width, row.height);
    Camera& camera = SceneObject::Make("Camera").Add<Camera>();
    camera.object().Add<SmartAspectRatio>();
    EXPECT_NEAR(camera.size(), row.size, 0.0001f) << row.width << " x " << row.height;
    Destroy(camera.object());
  }
}

TEST(Alignment, FindsTheEdgesWhileItsSceneIsMade) {
  Screen::SetSize(2160, 1080);
  Screen::SetSafeArea({{108, 0}, {2160, 1080}});
  Play play("Edges");
  const float half = 4.7059f;
  EXPECT_NEAR(FindObject("Left")->transform().position().x, -2 * half + 1, 0.001f);
  EXPECT_NEAR(FindObject("Safe")->transform().position().x, -1.8f * half, 0.001f);
}

}  // namespace
}  // namespace JXT
