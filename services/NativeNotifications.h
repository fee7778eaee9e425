#pragma once

namespace JXT {

// Reminders that the device shows while the game is not running. Only Android has them; after one
// failure of its plug-in the game goes on without.
//
//   NativeNotifications::Builder(7, "Come and play!", "").DelaySeconds(3600).Build();
class NativeNotifications {
 public:
  static constexpr const char* native_android_class_name =
      "vez.ozidavuzud.uzezodiduvev.Evurozidadev";
  static constexpr const char* defaultBackgroundName = "jxt_style_1";
  static constexpr const char* defaultSmallIconName = "ic_notify_small_gamepad";
  static constexpr const char* defaultStyleName = "jxt_notification_default";
  static constexpr int kNoId = -1, kFirstDrawnId = 50, kDrawnIds = 1450;

  // One notification, with the fields that the plug-in reads, in its order.
  struct Builder {
    int id = kNoId;  // a later one of the same id takes its place; without one it is drawn
    std::string title, message;
    int64_t targetTime = 0;  // milliseconds since 1970, universal time
    int64_t repeatRate = 0;  // milliseconds; 0: once
    std::string intentInfo;  // GetLaunchIntent gives it back
    int sound = 1, visibleIcon = 1;
    std::string url;  // opened in place of the game
    std::string backgroundName = defaultBackgroundName;
    std::string smallIconName = defaultSmallIconName;
    std::string styleName = defaultStyleName;
    bool isCustomNotification = false;

    RECORD(Builder, id, title, message, targetTime, repeatRate, intentInfo, sound, visibleIcon, url,
           backgroundName, smallIconName, styleName, isCustomNotification)

    Builder() = default;
    Builder(std::string title, std::string message);  // with a drawn id
    Builder(int id, std::string title, std::string message, bool custom = false);

    Builder& DelayMillis(int64_t milliseconds);
    Builder& DelaySeconds(int64_t seconds) { return DelayMillis(seconds * 1000); }
    Builder& TargetTime(const DateTime& local);
    // A minute after the next such hour of such a day.
    Builder& TargetTime(std::chrono::weekday day, int hours, int minutes);
    Builder& RepeatMillis(int64_t milliseconds) { return With(repeatRate, milliseconds); }
    Builder& RepeatSeconds(int64_t seconds) { return RepeatMillis(seconds * 1000); }
    Builder& OpenIntent(std::string text) { return With(intentInfo, std::move(text)); }
    Builder& Sound(bool on) { return With(sound, on ? 1 : 0); }
    Builder& OpenUrl(std::string address) { return With(url, std::move(address)); }
    Builder& Background(std::string name) { return With(backgroundName, std::move(name)); }
    Builder& VisibleIcon(bool on) { return With(visibleIcon, on ? 1 : 0); }
    Builder& StyleType(std::string name) { return With(styleName, std::move(name)); }
    Builder& SmallIcon(std::string name) { return With(smallIconName, std::move(name)); }

    void Build();  // hands it to the device

   private:
    template <class T>
    Builder& With(T& field, T value) {
      field = std::move(value);
      return *this;
    }
  };

  // All in one call, with a drawn id. Whether it vibrates is the device's matter.
  static void Notify(std::string title, std::string message, int64_t delayMillis,
                     int64_t repeatMillis, std::string intent, bool sound, bool vibrate,
                     std::string url, std::string background);

  static void CancelById(int id) { CallNative("cancelNotificationById", {id}); }
  static void CancelAllNotifications() { CallNative("cancelAllNotification"); }
  static void CancelObsoleteNotifications() { CallNative("cancelObsoleteNotifications"); }
  static void RestorePausedNotifications() { CallNative("restoreNotifications"); }
  static std::optional<std::string> GetLaunchIntent() { return AskText("getLastIntentContent"); }
  static std::optional<std::string> GetAllNotifications() {
    return AskText("getAllSavedNotificationsString");
  }

  static DateTime Midnight(int daysAhead, int plusMinutes);  // local; 0 days: the last one

 private:
  static bool IsSupported();
  static void InitNotification(const Builder& builder);
  static Json CallNative(const char* method, std::vector<Json> arguments = {});
  static std::optional<std::string> AskText(const char* method);

  static inline bool valid_class = true;
};

}  // namespace JXT
