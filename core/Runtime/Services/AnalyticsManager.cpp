#include "core/Runtime/Services/AnalyticsManager.h"

#include "core/Runtime/Services/JXTDebug.h"
#include "core/Runtime/Utils/Utils.h"

namespace JXT {
namespace {

// Without empty pieces.
std::vector<std::string_view> Split(std::string_view text, char at) {
  std::vector<std::string_view> pieces;
  while (!text.empty()) {
    const std::string_view piece = text.substr(0, text.find(at));
    if (!piece.empty()) pieces.push_back(piece);
    text.remove_prefix(std::min(text.size(), piece.size() + 1));
  }
  return pieces;
}

// Digits with at most one point are a number, if it fits 32 bits; anything else is text.
Json Typed(std::string_view text) {
  if (text.find_first_not_of("0123456789.") == std::string_view::npos) {
    if (text.find('.') == std::string_view::npos) {
      if (auto number = WholeTextAs<int>(text)) return *number;
    } else if (auto number = WholeTextAs<double>(text)) {
      return *number;
    }
  }
  return std::string(text);
}

}  // namespace

const Program::RunOnLoad AnalyticsManager::kStart(Program::Moment::AfterFirstScene, 0,
                                                  "AnalyticsManager", [] {
                                                    Scene::ActiveChanged() +=
                                                        &AnalyticsManager::LogScreenView;
                                                  });

void AnalyticsManager::Log(const EventName& event, Json fields) {
  if (event.text.empty() || event.text.size() > event_name_limit) {
    JXTDebugExtensions::Error(JXTDebug::Analytics, "Invalid parameter name: Param names can be 1..",
                              event_name_limit, " characters long!");
    return;
  }
  if (!Device::IsMobile()) return;
  if (fields == "") fields = nullptr;
  if (!fields.is_null() && !fields.is_object()) fields = Json{{default_field_name, fields}};
  OnLogEvent(event.text, fields);
}

void AnalyticsManager::Log(const EventName& event, const std::string& field_name,
                           const Json& value) {
  Log(event, Json{{field_name, value}});
}

void AnalyticsManager::LogEvent(const EventName& event, std::string_view message) {
  if (auto fields = ConvertStringToFieldss(message)) return Log(event, *fields);
  JXTDebugExtensions::Error(JXTDebug::Analytics, event.text,
                            " has two fields of one name: ", message);
}

bool AnalyticsManager::validateParam(std::string_view param) {
  if (param.find_first_of(" :.") == std::string_view::npos) return true;
  JXTDebugExtensions::Error(
      JXTDebug::Analytics,
      "Invalid parameter name: Param names may only contain alphanumeric characters and "
      "underscores '_', and must start with an alphabetic character.\nName: ",
      param);
  return false;
}

std::string AnalyticsManager::ConvertFieldsToString(const Json& fields) {
  std::string text;
  for (const auto& [name, value] : fields.items()) {
    if (!text.empty()) text += ';';
    text += name + ':' + (value.is_string() ? value.get<std::string>() : value.dump());
  }
  return text;
}

std::optional<Json> AnalyticsManager::ConvertStringToFieldss(std::string_view message) {
  Json fields;
  for (std::string_view piece : Split(message, ';')) {
    const auto parts = Split(piece, ':');
    if (parts.empty()) continue;
    const std::string name(parts.size() == 1 ? default_field_name : parts[0]);
    if (fields.contains(name)) return std::nullopt;
    fields[name] =
        parts.size() == 1 ? Json(std::string(parts[0])) : Typed(Utils::Trimmed(parts[1]));
  }
  return fields;
}

void AnalyticsManager::LogScreenView(std::string, std::string scene) {
  if (scene == "None") return;
  std::string screen = game_mode > 0 ? Join(scene, "_", game_mode) : scene;
  OnScreenViewLog(screen, scene);
  if (!screen.empty()) Log(AnalyticsEvents::LogScreen, screen);
}

}  // namespace JXT
