#pragma once

namespace JXT::Utility {

// The framework's areas in the log.
enum class JXTDebug {
  Game = 0,
  ADS = 1,
  Audio = 2,
  Analytics = 3,
  AssetBundles = 4,
  SceneLoader = 6,
  Localization = 7,
};

// Writes to the log under the tag of an area. Warnings and errors are always written, plain lines
// only while the area is switched on.
class JXTDebugExtensions {
 public:
  template <class... Parts>
  static void Log(JXTDebug area, const Parts&... parts) {
    if (IsEnabled(area)) engine::Log(GetTag(area), parts...);
  }
  template <class... Parts>
  static void Warning(JXTDebug area, const Parts&... parts) {
    LogWarning(GetTag(area), parts...);
  }
  template <class... Parts>
  static void Error(JXTDebug area, const Parts&... parts) {
    LogError(GetTag(area), parts...);
  }
  // Inside a catch block: what was caught.
  static void Exception(JXTDebug area, std::string_view message);

  static std::string GetTag(JXTDebug area);  // "JXT Audio ► "
  static bool IsEnabled(JXTDebug area);
  static void SetEnabled(JXTDebug area, bool on) {
    debugMode[static_cast<size_t>(area)] = on ? Override::On : Override::Off;
  }

  // For each area whether it has been switched by hand; without that the project settings say.
  enum class Override : uint8_t { None, On, Off };
  static inline std::array<Override, 8> debugMode{};
};

}  // namespace JXT::Utility

namespace JXT {
using Utility::JXTDebug;
using Utility::JXTDebugExtensions;
}  // namespace JXT
