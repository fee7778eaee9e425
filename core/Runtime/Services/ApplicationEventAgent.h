#pragma once

#include "core/Runtime/Services/SafeEvent.h"

namespace JXT {

// The program goes to the background, loses the focus, quits. The stored settings are saved after
// OnPause (true) and after OnQuit.
class ApplicationEventAgent {
 public:
  static inline SafeEvent<bool> OnPause;  // true: to the background; false: back again
  static inline SafeEvent<bool> OnFocus;  // true: it has the focus
  static inline SafeEvent<> OnQuit;
};

}  // namespace JXT
