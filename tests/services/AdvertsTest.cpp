#include <gmock/gmock.h>

#include "Game/Scripts/SceneLoader.h"
#include "core/Runtime/GUI/WarningPanel.h"
#include "core/Runtime/HiddenMenu/HiddenInformation.h"
#include "engine/device/ScriptedClients.h"
#include "engine/interface/Layout.h"
#include "services/AdsManager.h"
#include "services/BannerComponents.h"
#include "tests/support/Play.h"

namespace JXT {
namespace {

using testing::ElementsAre;
using What = AdReport::What;
constexpr AdKind kRewarded = AdKind::Rewarded, kInterstitial = AdKind::Interstitial;

// A game whose tutorial is finished, with both kinds of advert ready.
struct Ads : testing::Test, Object {
  struct Client : ScriptedAdverts {
    bool throws = false;
    void Show(AdKind kind) override {
      ScriptedAdverts::Show(kind);
      if (throws) throw std::runtime_error("no window");
    }
  };

  Ads() {
    Store::SetInt("FinishedTutorial", 1);
    client.ready = {kRewarded, kInterstitial};
    AdsManager::CreateManager();
  }

  Action<> Note(std::string word) {
    return {this, [this, word] { heard += word + " "; }};
  }
  void Report(AdKind kind, What what, const std::string& text = "", const std::string& which = "") {
    client.report({kind, what, text, which});
    play.Wait(0.1f);
  }
  void GoTo(const std::string& scene) {
    SceneLoaderBase::SwitchToScene(scene);
    play.WaitForScene(scene);
    play.Wait(1.5f);
  }

  Client& client = Clients::Use<Adverts, Client>();
  Play play{"Empty"};
  std::string heard;
};

TEST_F(Ads, ARewardedRequestEndsInExactlyOneAction) {
  const struct {
    bool ready, throws;
    std::vector<What> reports;
    const char* heard;
  } ends[] = {
      {true, false, {What::Rewarded, What::Closed}, "shown won complete closed "},
      {true,
       false,
       {What::Rewarded, What::Rewarded, What::Closed},
       "shown won complete complete closed "},
      {true, false, {What::Clicked, What::Closed}, "shown lost closed "},
      {true, false, {What::ShowFailed}, "shown lost closed "},
      {true, true, {}, "shown lost closed "},
      {false, false, {}, "lost closed "},
  };
  AdsManager::OnRewardedShown += Note("shown");
  AdsManager::OnRewardedComplete += Note("complete");
  AdsManager::OnRewardedClosed += Note("closed");
  for (const auto& end : ends) {
    SCOPED_TRACE(&end - ends);
    heard = "";
    client.ready = end.ready ? std::set{kRewarded} : std::set<AdKind>{};
    client.throws = end.throws;
    client.restarts = 0;
    EXPECT_EQ(AdsManager::TryShowRewardedVideoAd(Note("won"), Note("lost")), end.ready);
    EXPECT_EQ(heard, end.ready ? "shown " : "");
    for (What what : end.reports) Report(kRewarded, what);
    play.Wait(0.1f);
    EXPECT_EQ(heard, end.heard);
    EXPECT_FALSE(AdsManager::IsDisplayedRewardedVideo());
    EXPECT_EQ(client.restarts, std::ranges::count(end.reports, What::Closed))
        << "no interstitial right after a watched advert";
  }
}

TEST_F(Ads, AFailActionMayAskForTheNextAdvert) {
  const Action<> again(this, [this] { AdsManager::ShowRewardedAd(Note("won"), Note("lost")); });
  for (What end : {What::ShowFailed, What::Closed}) {
    heard = "";
    client.shown.clear();
    AdsManager::ShowRewardedAd(Note("first"), again);
    Report(kRewarded, end);
    ASSERT_EQ(client.shown.size(), 2u);
    client.Close(true);
    play.Wait(0.1f);
    EXPECT_EQ(heard, "won ");
  }
}

TEST_F(Ads, ARefusalLeavesAloneTheAdvertThatBeganAfterIt) {
  client.ready.clear();
  AdsManager::ShowInterstitial();
  AdsManager::ShowRewardedAd(Note("never"), Note("refused"));
  client.ready = {kRewarded};
  AdsManager::ShowRewardedAd(Note("won"), Note("lost"));
  play.Wait(0.1f);
  EXPECT_TRUE(AdsManager::IsDisplayedRewardedVideo());
  Report(kRewarded, What::Impression, "Net", "7");
  client.Close(true);
  play.Wait(0.1f);
  EXPECT_EQ(heard, "refused won ");
  EXPECT_EQ(AdsManager::GetInfoLastActiveAd(kRewarded), "Net(7)");
}

TEST_F(Ads, ASceneChangeWaitsForItsInterstitialHoweverThatEnds) {
  AdsManager::OnInterstitialClosed += Note("closed");
  for (const bool children : {true, false}) {
    for (const std::optional<What> end : {std::optional(What::Closed), {What::ShowFailed}, {}}) {
      AdsInterop::isChildrenAudience = children;
      client.throws = !end;
      heard = "";
      const std::string from = Scene::Active().name(), to = from == "Empty" ? "Other" : "Empty";
      SceneLoaderBase::SwitchToScene(to);
      if (end) {
        play.Wait(5);
        EXPECT_EQ(Scene::Active().name(), from);
        Report(kInterstitial, *end);
      }
      play.WaitForScene(to);
      play.Wait(1.5f);
      EXPECT_EQ(heard, "closed ");
    }
  }
  EXPECT_EQ(client.shown.size(), 6u);
}

TEST_F(Ads, NoInterstitialInTheTutorialOrAfterTheMenu) {
  Store::SetInt("FinishedTutorial", 0);
  for (const char* scene : {"Other", "MainMenu"}) {
    GoTo(scene);
    EXPECT_FALSE(client.banner) << scene;
  }
  Store::SetInt("FinishedTutorial", 1);
  GoTo("Empty");
  client.ready.clear();
  GoTo("Other");
  EXPECT_THAT(client.shown, ElementsAre());
  EXPECT_EQ(Device::SleepTimeout(), Device::kNeverSleep);
}

TEST_F(Ads, TheBannerFollowsTheScenesAndMakesRoomForABox) {
  client.ready.clear();
  const std::pair<const char*, std::optional<BannerPosition>> scenes[] = {
      {"MainMenu", BannerPosition::BottomCenter},
      {"StreetCutScene", {}},
      {"HospitalHallFirstFloor", {}},
      {"GarbageSorting", BannerPosition::TopCenter},
      {"NewDentistCabinet", BannerPosition::BottomLeft},
      {"XrayMRI", BannerPosition::BottomRight}};
  for (const auto& [scene, place] : scenes) {
    GoTo(scene);
    EXPECT_EQ(client.banner ? std::optional(client.position) : std::nullopt, place) << scene;
  }

  SceneObject& wall = SceneObject::Make("BannerWall");
  const BoxCollider& box = wall.Add<BoxCollider>();
  wall.Add<ADS::Core::BannerPannelCollider>();
  const Box view = Camera::Main()->view();
  const Vec2 size = client.BannerSize() * view.size() / Screen::Size();
  EXPECT_LT(Distance(box.size(), size + size.y * 0.2f), 0.01f);
  EXPECT_LT(Distance(Vec2(wall.transform().position()) + box.offset(),
                     Vec2(view.max.x - size.x / 2, view.min.y + size.y / 2)),
            0.01f);

  WarningPanel::Show("A box", false);
  EXPECT_FALSE(client.banner);
  EXPECT_EQ(box.size(), Vec2(0));
  WarningPanel::Hide();
  play.Wait(1);
  EXPECT_TRUE(client.banner);
}

TEST_F(Ads, TheBannerLiesOnNoButton) {
  client.ready.clear();
  for (const auto& [value, scene] : EnumValues<Scenes>()) {
    if (!Scene::Exists(scene) || scene == "InitScene") continue;
    GoTo(scene);
    if (!client.banner) continue;
    const Vec2 size = client.BannerSize();
    const Vec2 corner =
        ADS::Core::BannerListener::GetAnchor(client.position) * (Screen::Size() - size);
    for (const auto& button : FindAllInScenes<Button>()) {
      EXPECT_FALSE((Box{corner, corner + size}.Contains(play.ScreenPoint(button->object()))))
          << scene << ": " << button->object().Path();
    }
  }
}

TEST_F(Ads, WhatIsForcedOnTheDarkScreenLastsForTheSceneThatComes) {
  client.ready.clear();
  SceneLoaderBase::SwitchToScene("StreetCutScene");
  play.Wait(0.2f);
  AdsManager::ShowSmallBanner(BannerPosition::TopLeft);
  EXPECT_FALSE(client.banner);
  play.Wait(2);
  EXPECT_TRUE(client.banner);
  EXPECT_EQ(client.position, BannerPosition::TopLeft);

  SceneLoaderBase::SwitchToScene("Empty");
  play.WaitForScene("Empty");
  AdsManager::HideSmallBanner();
  play.Wait(1);
  EXPECT_TRUE(client.banner) << "a scene can't hide it as it starts";
  EXPECT_EQ(client.position, BannerPosition::BottomCenter);
}

TEST_F(Ads, ARoomThatIsLeftAtOnceForcesNoBannerOnTheNextScene) {
  client.ready.clear();
  SceneLoaderBase::SwitchToScene("Other");
  play.WaitForScene("Other");
  Time::SetScale(0);
  play.Wait(1);
  SceneLoaderBase::SwitchToScene("StreetCutScene");
  play.Wait(0.1f);
  Time::SetScale(1);
  play.Wait(2);
  EXPECT_FALSE(client.banner);
}

TEST_F(Ads, TestersShowEachKindFromTheirPage) {
  const auto label = [&](const std::string& text) -> Ref<SceneObject> {
    for (const auto& each : FindAllInScenes<Text>()) {
      if (each->text() == text) return each->object();
    }
    return nullptr;
  };
  const auto tap = [&](const std::string& text, float scrolled = 0) {
    FindInScenes<ScrollView>()->SetPosition({0, scrolled});
    play.Wait(0.1f);
    play.Tap(label(text));
    play.Wait(0.1f);
  };
  HiddenInformation::ShowWindow("StreetCutScene");
  play.Wait(0.5f);
  EXPECT_EQ(client.settings.interstitialInterval, 0);
  EXPECT_TRUE(label("Last Rewarded information not found"));

  tap("Rewarded");
  EXPECT_FALSE(label("Rewarded"));
  Report(kRewarded, What::Impression, "Net");
  client.Close(true);
  play.Wait(0.1f);
  EXPECT_TRUE(label("Reward received") && label("Last Rewarded: Net"));
  tap("Interstitial");
  Report(kInterstitial, What::ShowFailed, "no fill");
  EXPECT_TRUE(label("Show failed: no fill"));

  tap("Ad Left");
  EXPECT_EQ(client.position, BannerPosition::BottomLeft);
  tap("Ad Bot|Top");
  EXPECT_EQ(client.position, BannerPosition::TopLeft);
  tap("Banner");
  tap("Banner");
  tap("Close", 1);
  play.Wait(1.2f);
  EXPECT_EQ(client.settings.interstitialInterval, 30);
  EXPECT_FALSE(client.banner);
}

// --- The start ---

using RemoteValues = std::map<std::string, std::string>;
struct AdsAtFirstLaunch : testing::TestWithParam<RemoteValues> {};
INSTANTIATE_TEST_SUITE_P(Remote, AdsAtFirstLaunch,
                         testing::Values(RemoteValues{}, RemoteValues{{"NoADSSettings", "{}"}},
                                         RemoteValues{{"NoFirstADSSettings", "{}"}}));

TEST_P(AdsAtFirstLaunch, WaitForTheTutorialUnlessARemoteSettingIsOff) {
  auto& client = Clients::Use<Adverts, ScriptedAdverts>();
  client.settings.forChildren = false;
  client.ready = {kRewarded};
  Clients::Use<RemoteSettings, ScriptedRemoteSettings>().fetched = GetParam();
  Play play("InitScene");
  play.Wait(4.8f);
  EXPECT_FALSE(AdsManager::IsRewardedReady());
  play.Wait(0.4f);
  EXPECT_TRUE(AdsManager::IsRewardedReady());
  EXPECT_EQ(Store::GetInt("FinishedTutorial"), GetParam().empty() ? 0 : 1);
  EXPECT_EQ(Store::GetInt("CountStartApp"), 1);
  EXPECT_FALSE(client.settings.onReturn);

  int told = 0;
  AdsManager::onAdsManagerInitialized += {&Scene::Active(), [&] { ++told; }};
  play.Wait(0.1f);
  EXPECT_EQ(told, 1) << "who comes late is told too";
}

TEST(AdsClient, IsToldOfRefusedConsentAndOfSilence) {
  auto& client = Clients::Use<Adverts, ScriptedAdverts>();
  client.settings.consent = Adverts::Consent::Denied;
  Play play("Empty");
  AdsManager::CreateManager();
  EXPECT_EQ(client.settings.advertiserTracking, "0");
  EXPECT_TRUE(AdsInterop::isChildrenAudience);
  EXPECT_EQ(client.restarts, 1) << "the first interstitial waits a whole interval";
  for (const bool mute : {true, false}) {
    AdsInterop::SetMuteSounds(mute);
    EXPECT_EQ(client.settings.muted, mute);
  }
}

TEST(AdsThatCannotBegin, RefuseEverythingAndTheGameGoesOn) {
  struct Broken : ScriptedAdverts {
    void Begin(Answer<std::string>, Answer<AdReport>) override { throw NotSupported("too old"); }
  };
  Clients::Use<Adverts, Broken>().ready = {kRewarded};
  ExpectError("too old");
  Play play("Empty");
  play.Wait(6);
  int failed = 0;
  AdsManager::ShowRewardedAd(nullptr, {&Scene::Active(), [&] { ++failed; }});
  SceneLoaderBase::SimulateTransition(Action<>(), &AdsManager::ShowInterstitial);
  play.Wait(2);
  EXPECT_EQ(failed, 1);
  EXPECT_FALSE(SceneLoaderBase::IsLoadingLevel());
}

}  // namespace
}  // namespace JXT
