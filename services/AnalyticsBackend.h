#pragma once

#include "core/Runtime/Services/AnalyticsManager.h"

namespace JXT::AnalyticsLog {

// Hands the events of AnalyticsManager to the analytics client, in the forms that it takes. A
// remote number N lets only one run in N tell of the screens that are seen.
class AnalyticsBackend {
 public:
  // Its first letter is the Cyrillic one.
  static constexpr const char* kReduceFactorKey = "\u0421uttingScreenViewEvent";
  static constexpr int event_param_name_limit = 40, param_value_length_limit = 100;  // characters
  static constexpr const char* default_field_name = AnalyticsManager::default_field_name;

  static void Subscribe();
  static void Log(const std::string& name, const Json& fields);
  static void ReduceScreenViewEventsByFactor(int factor);  // for runs without the remote number

 private:
  static void RefreshCollectScreenViewEvent();
  static void LogScreenView(const Json& fields);
  static Json GetParameter(const Json& value);

  static inline int screenViewReduceFactor = 1;
  static inline bool collectScreenView = true;
};

}  // namespace JXT::AnalyticsLog
