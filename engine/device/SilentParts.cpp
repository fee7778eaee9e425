#include "engine/base/Log.h"
#include "engine/device/Device.h"

namespace engine {
namespace {

// A part of the device on the desktop: it does nothing, gives this result and calls this back.
struct SilentPart {
  const char *type, *function;
  Json result = nullptr;
  const char* callsBack = nullptr;
};

const bool kRegistered = [] {
  const char* notifications = "vez.ozidavuzud.uzezodiduvev.Evurozidadev";
  const char* vibration = "com.vaverirera.nativevibration.Vibration";
  for (const SilentPart& part : std::initializer_list<SilentPart>{
           {notifications, "initNotification"},
           {notifications, "cancelNotificationById"},
           {notifications, "cancelAllNotification"},
           {notifications, "cancelObsoleteNotifications"},
           {notifications, "restoreNotifications"},
           {notifications, "getAllSavedNotificationsString", ""},
           {notifications, "getLastIntentContent", ""},
           {vibration, "Vibrate"},
           {vibration, "VibratePattern"},
           {vibration, "Stop"},
           {"com.vaverirera.review.AppReviewBridge", "launch", nullptr, "onComplete"},
           {"com.vaverirera.appupdate.AppUpdateBridge", "check", nullptr, "onSkippedAppUpdate"},
       }) {
    Plugins::Register(part.type, part.function, [part](auto&, const Plugins::Listener& listener) {
      if (part.callsBack) listener(part.callsBack, {});
      return part.result;
    });
  }
  // The file, the colour around it, its controls, and how it is scaled.
  Plugins::Register("FullScreenMovie", "play", [](const std::vector<Json>& values, auto&) {
    Log("A phone would play a movie now: ", Json(values).dump());
    return Json();
  });
  return true;
}();

}  // namespace
}  // namespace engine
