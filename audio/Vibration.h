#pragma once

namespace JXT {

// Short shakes of the device. The player may switch them off; where the device can't shake, nothing
// happens.
class Vibration {
 public:
  static void Vibrate(int64_t milliseconds) { CallNative("Vibrate", {milliseconds}); }
  // Pauses and shakes in turn, in milliseconds.
  static void VibratePattern(const std::vector<int64_t>& pattern) {
    CallNative("VibratePattern", {pattern});
  }
  static void Cancel() { CallNative("Stop", {}); }

  static bool IsEnabled();
  static void SetEnabled(bool enabled, bool save_settings = false);
  static bool IsAllowPlatform(Platform platform) { return platform == Platform::Android; }

  static inline Event<bool> OnVibroEnabled;

 private:
  enum class State { Unknown, Disabled, Enabled, Invalid };  // invalid until the program ends

  static void CallNative(const std::string& nameMethod, std::vector<Json> args);

  static inline State valid_state = State::Unknown;
};

}  // namespace JXT
