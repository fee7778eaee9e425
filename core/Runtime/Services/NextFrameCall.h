#pragma once

namespace JXT {

// Calls that come on the main thread at the start of the next frame, in the order in which they
// were added. All of it may be used from any thread.
class NextFrameCall {
 public:
  static void Add(Action<> action);
  // Unless an equal one is waiting already.
  static void AddOneTimeCall(Action<> action);
  static bool Contains(const Action<>& action);

  // Saves the stored settings in the next frame, once, however often it is asked.
  static void SavePrefs();
};

}  // namespace JXT
