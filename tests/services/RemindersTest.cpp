#include <gmock/gmock.h>

#include "engine/device/ScriptedClients.h"
#include "services/Reminders.h"
#include "tests/support/Given.h"
#include "tests/support/OnAPhone.h"
#include "tests/support/Play.h"

namespace JXT {
namespace {

const OnAPhone kSuites{"Reminders"};

using testing::ElementsAre;

struct Reminders : testing::Test {
  Reminders() { Time::SetLocal({2025, 5, 14, 20, 0}); }  // a Wednesday

  // What the device has been asked since the last look; times as minutes from now.
  std::vector<std::string> Asked() {
    std::vector<std::string> lines;
    for (const auto& [function, arguments] : std::exchange(device.calls, {})) {
      if (function != "initNotification") {
        lines.push_back(arguments.empty() ? function : Join("cancel ", arguments[0]));
        continue;
      }
      last = Json::parse(arguments[0].get<std::string>());
      const double seconds =
          last["targetTime"].get<double>() / 1000 - Time::Universal().ToSeconds();
      lines.push_back(
          Join(last["id"], " ", last["title"].get<std::string>(), " ", std::lround(seconds / 60)));
    }
    return lines;
  }

  ScriptedPart device{NativeNotifications::native_android_class_name,
                      {"initNotification", "cancelNotificationById", "cancelObsoleteNotifications",
                       "getLastIntentContent"}};
  Json last;
};

TEST_F(Reminders, AreSetWhenTheChildLeavesAndCancelledWhenItIsBack) {
  Device::SetLanguage("de");
  Play play("InitScene");
  play.Wait(3.2f);
  EXPECT_THAT(Asked(), ElementsAre("cancelObsoleteNotifications", "300000 Pimsy's Hospital 1260"));
  Play again("InitScene");
  again.Wait(3.2f);
  Program::SetFocused(false);
  Program::SetFocused(true);
  EXPECT_THAT(Asked(), ElementsAre("200000 Play with me! 15", "100000 Play with me! 1440",
                                   "cancel 100000", "cancel 200000"));
  last["targetTime"] = 1;
  EXPECT_EQ(last.dump(),
            R"({"id":100000,"title":"Play with me!","message":"","targetTime":1,"repeatRate":0,)"
            R"("intentInfo":"","sound":1,"visibleIcon":1,"url":"","backgroundName":"jxt_style_1",)"
            R"("smallIconName":"ic_notify_small_gamepad","styleName":"jxt_notification_default",)"
            R"("isCustomNotification":false})");
}

TEST_F(Reminders, OfASceneCanBeBuiltAgain) {
  Store::SetInt("ObsoleteNotifications", 1);
  const Json texts = Json::array({{{"lang", "French"}, {"title", "Salut"}}});
  const auto given = [](const Json& info, const Json& localized) -> NotificationBuilder& {
    return Given<NotificationBuilder>(SceneObject::Make("Reminder"),
                                      {{"info", info}, {"localizedText", localized}});
  };
  auto& once = given({{"id", 7}, {"targetTime", 60}}, texts);
  once.Build();
  once.Build();
  EXPECT_THAT(Asked(), ElementsAre("7 Salut 300", "7 Salut 300"));

  // One that repeats and has no id: without a text, and then at two launches.
  ExpectError("localized text for not found");
  for (const Json& each : {Json::array(), texts, texts})
    given({{"repeatRate", 1000}}, each).Build();
  EXPECT_THAT(Asked(), ElementsAre(testing::EndsWith(" Salut 240")));
}

TEST_F(Reminders, LieAheadAndSurviveABadTextAndABrokenDevice) {
  using Builder = NativeNotifications::Builder;
  Store::SetInt("ObsoleteNotifications", 1);
  ExpectError("without target time");
  Builder(1, "Never", "").Build();
  Builder(2, "\"\xFF", "").TargetTime(std::chrono::Wednesday, 19, 49).Build();
  Builder(3, "Soon", "").TargetTime(std::chrono::Thursday, 19, 59).Build();
  EXPECT_THAT(Asked(), ElementsAre("2 \"\uFFFD 10070", "3 Soon 1440"));
  NativeNotifications::Notify("Once", "", 120000, 5, "hall", false, true, "", "night");
  EXPECT_THAT(Asked(), ElementsAre(testing::EndsWith(" Once 2")));
  EXPECT_EQ(Json::array({last["repeatRate"], last["intentInfo"], last["sound"]}),
            Json::array({5, "hall", 0}));
  device.results["getLastIntentContent"] = 5;
  EXPECT_EQ(NativeNotifications::GetLaunchIntent(), std::nullopt);
  Asked();

  ExpectError("NativeNotifications");
  Plugins::Register(NativeNotifications::native_android_class_name, "restoreNotifications",
                    [](auto&, auto&) -> Json { throw std::runtime_error("gone"); });
  NativeNotifications::RestorePausedNotifications();
  NativeNotifications::CancelById(3);
  EXPECT_THAT(Asked(), ElementsAre());
}

}  // namespace
}  // namespace JXT
