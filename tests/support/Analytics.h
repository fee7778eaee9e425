#pragma once

#include "core/Runtime/Services/AnalyticsManager.h"

namespace JXT {

// The answer grows by the fields of every event that is logged from now on, as JSON. Only a phone
// logs any.
inline const std::string& HearAnalytics() {
  static std::string logged;
  Device::SetPlatform(Platform::Android);
  AnalyticsManager::OnLogEvent += [](const auto&, const Json& fields) { logged += fields.dump(); };
  return logged;
}

// The same for their messages alone.
inline const std::vector<std::string>& HearAnalyticsMessages() {
  static std::vector<std::string> messages;
  Device::SetPlatform(Platform::Android);
  AnalyticsManager::OnLogEvent += [](const auto&, const Json& fields) {
    if (fields.contains("message")) messages.push_back(fields["message"]);
  };
  return messages;
}

}  // namespace JXT
