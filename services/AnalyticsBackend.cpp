#include "services/AnalyticsBackend.h"

#include "core/Runtime/Services/JXTDebug.h"
#include "core/Runtime/Utils/Utils.h"
#include "engine/base/Texts.h"
#include "engine/device/Clients.h"
#include "services/RemoteConfig.h"

namespace JXT::AnalyticsLog {
namespace {

std::string TextForm(const Json& value) {
  if (value.is_boolean()) return value.get<bool>() ? "True" : "False";
  return value.is_string() ? value.get<std::string>() : value.dump();
}

const Program::RunOnLoad kSubscribe(Program::Moment::AfterFirstScene, 0, "AnalyticsBackend",
                                    &AnalyticsBackend::Subscribe);

}  // namespace

void AnalyticsBackend::Subscribe() {
  JXTDebugExtensions::Log(JXTDebug::Analytics, "Events go to the analytics client");
  AnalyticsManager::OnLogEvent -= &Log;
  AnalyticsManager::OnLogEvent += &Log;
  RefreshCollectScreenViewEvent();
  Services::RemoteConfig::Update(&RefreshCollectScreenViewEvent);
}

void AnalyticsBackend::RefreshCollectScreenViewEvent() {
  const int oneIn = Services::RemoteConfig::GetInt(kReduceFactorKey, screenViewReduceFactor);
  collectScreenView = oneIn <= 1 || Random::Range(0, oneIn) == 0;
}

void AnalyticsBackend::ReduceScreenViewEventsByFactor(int factor) {
  screenViewReduceFactor = factor;
  RefreshCollectScreenViewEvent();
}

void AnalyticsBackend::Log(const std::string& name, const Json& fields) {
  Guarded(nullptr, "AnalyticsBackend", [&] {
    if (!fields.empty() && name == EnumName(AnalyticsEvents::LogScreen))
      return LogScreenView(fields);
    Json parameters;
    for (const auto& [field, value] : fields.items()) parameters[field] = GetParameter(value);
    Clients::Get<engine::Analytics>().Log(FirstCharacters(name, event_param_name_limit),
                                          parameters);
  });
}

void AnalyticsBackend::LogScreenView(const Json& fields) {
  using engine::Analytics;
  if (!collectScreenView) return;
  Json parameters{{Analytics::kScreenClass, "game.scene"},
                  {Analytics::kScreenName, TextForm(fields.at(default_field_name))}};
  for (const auto& [field, value] : fields.items()) {
    if (field != default_field_name) parameters[field] = GetParameter(value);
  }
  Clients::Get<Analytics>().Log(Analytics::kScreenView, parameters);
}

Json AnalyticsBackend::GetParameter(const Json& value) {
  if (value.is_null()) return 0;
  if (value.is_number()) return value;
  return FirstCharacters(Utils::Trimmed(TextForm(value)), param_value_length_limit);
}

}  // namespace JXT::AnalyticsLog
