#pragma once

#include "core/Runtime/GUI/WarningPanel.h"

namespace JXT {

// Waits until the network may be used, and tells the player meanwhile what is missing:
//
//   co_yield NetworkReachabilityHandler::WaitAllowLoading();
class NetworkReachabilityHandler {
 public:
  // The player's choice to load by WiFi only, until the program ends.
  static inline bool isUseWiFiOnly = false;

  // The first one ends the wait when it answers false; while the second one does, no box is shown.
  static Routine WaitAllowLoading(std::function<bool()> IsStillWaitReachable = nullptr,
                                  std::function<bool()> isDisplayDialog = nullptr);

  static WarningPanel& ShowWaiting();  // the box that stays until the network is there
  static std::string LangTextWaitNetworcConnection();
};

}  // namespace JXT
