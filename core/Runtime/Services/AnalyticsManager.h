#pragma once

namespace JXT {

// The names of the standard events.
enum class AnalyticsEvents {
  StartApplication = 0,
  CloseApplication = 1,
  LogScreen = 2,
  Promo = 3,
  VersionApplication = 4,
  Custom = 7,
  LevelComplete = 10,
  DownloadFromServer = 11,
  Notification = 12,
};

// The one door for analytics events: it checks an event and hands it to whoever listens. On a
// desktop nothing is handed on. Each scene that becomes active is told as a screen view.
class AnalyticsManager {
 public:
  struct EventName {
    EventName(const char* name) : text(name) {}
    EventName(std::string name) : text(std::move(name)) {}
    EventName(AnalyticsEvents event) : text(engine::EnumName(event)) {}
    std::string text;
  };
  static constexpr size_t event_name_limit = 40;  // a longer one is refused
  static constexpr const char* default_field_name = "message";

  // The event's name and its fields: an object, or null for none.
  static inline Event<const std::string&, const Json&> OnLogEvent;
  // The screen's name, which a listener may change or clear, and the scene's name.
  static inline Event<std::string&, const std::string&> OnScreenViewLog;
  static inline int game_mode = 0;  // above 0 it is added to the names of screens

  // Log(AnalyticsEvents::Custom, "12") sends the field "message"; {{"level", 3}} sends what it
  // says; an empty text and null send the bare event.
  static void Log(const EventName& event, Json fields = nullptr);
  static void Log(const EventName& event, const std::string& field_name, const Json& value);
  // Fields written as one text: "level:3;mode:easy".
  static void LogEvent(const EventName& event, std::string_view message);

  static void LogStartApplication() { Log(AnalyticsEvents::StartApplication); }

  // False, with an error, for a name with a blank, a colon or a full stop.
  static bool validateParam(std::string_view param);
  static std::string ConvertFieldsToString(const Json& fields);
  // None if a name comes twice.
  static std::optional<Json> ConvertStringToFieldss(std::string_view message);

 private:
  static void LogScreenView(std::string before, std::string scene);
  static const Program::RunOnLoad kStart;
};

}  // namespace JXT
