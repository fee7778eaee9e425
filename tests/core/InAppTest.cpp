#include "core/Runtime/GUI/ServiceMessage.h"
#include "core/Runtime/GUI/WarningPanel.h"
#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "core/Runtime/Services/InAppReview.h"
#include "core/Runtime/Services/InAppUpdate.h"
#include "core/Runtime/Services/JXTSettings.h"
#include "engine/device/ScriptedClients.h"
#include "tests/support/OnAPhone.h"
#include "tests/support/Play.h"

namespace JXT::Services {
namespace {

const OnAPhone kSuites{"Review"};

TEST(UpdateCheck, HoldsTheFirstSceneChangeUntilTheStoreHasAnswered) {
  ScriptedPart store("com.vaverirera.appupdate.AppUpdateBridge", {"check"});
  Program::RunEntries(Program::Moment::BeforeFirstScene);
  BarePlay play("Empty");
  const auto update = SceneLoaderBase::FindLoadable<Services::InAppUpdateLoadable>();
  ASSERT_TRUE(update);
  SceneLoaderBase::SwitchToScene("Other", 0);
  play.Wait(10);
  store.listener("onLoadProgressAppUpdated", {5});  // before its size is known
  play.Wait(0.1f);
  EXPECT_EQ(update->progress(), 0);
  EXPECT_EQ(update->GetProgressBytesString(), "...");
  store.listener("onBeginLoadAppUpdate", {1000});
  store.listener("onLoadProgressAppUpdated", {250});
  play.Wait(25);
  EXPECT_EQ(update->progress(), 0.25f);
  EXPECT_EQ(update->GetProgressBytesString(), "250/1000 b");
  ASSERT_TRUE(play.Has("ServiceMessage"));
  EXPECT_EQ(ServiceMessage::Instance()->GetInChildren<Text>()->text(),
            "250/1000 b Please wait, the update is downloading.");
  EXPECT_EQ(Scene::Active().name(), "Empty");
  store.listener("onSkippedAppUpdate", {});
  EXPECT_TRUE(play.WaitForScene("Other", 1));
  EXPECT_FALSE(play.Has("ServiceMessage"));
}

TEST(SplashMovie, IsPlayedWhereTheSettingsNameOne) {
  ScriptedPart player("FullScreenMovie", {"play"});
  JXTSettings::settings().splash_video_path = "Logo.mp4";
  Program::RunEntries(Program::Moment::BeforeFirstScene);
  ASSERT_EQ(player.calls.size(), 1u);
  EXPECT_EQ(Json(player.calls[0].second), Json({"Logo.mp4", "#FFFFFF", "Hidden", "AspectFill"}));
}

TEST(Review, EndsInEveryCaseAndOpensTheStorePageWhenItFails) {
  ExpectError("In-App review failed");
  BarePlay play("Empty");
  ScriptedPart store("com.vaverirera.review.AppReviewBridge", {"launch"});
  int ended = 0;
  const Action<> end(nullptr, [&] { ++ended; });
  for (const auto& [answer, pages] :
       std::map<std::string, size_t>{{"onComplete", 0}, {"onFailed", 1}}) {
    InAppReview::Launch(end);
    play.Wait(1);
    EXPECT_TRUE(WarningPanel::IsShown());
    store.listener(answer, {});
    play.Wait(0.1f);
    EXPECT_FALSE(WarningPanel::IsShown());
    EXPECT_EQ(Device::OpenedLinks().size(), pages);
  }
  Plugins::Register("com.vaverirera.review.AppReviewBridge", "launch", nullptr);
  InAppReview::Launch(end);
  play.Wait(0.1f);
  EXPECT_EQ(Device::OpenedLinks().size(), 2u);
  EXPECT_EQ(ended, 3);
}

}  // namespace
}  // namespace JXT::Services
