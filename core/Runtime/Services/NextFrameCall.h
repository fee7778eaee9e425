#pragma once

namespace JXT {

// Calls that come on the main thread, in the order in which they were added, before the components'
// next OnFrame; when a touch has added them, that is still in its frame. All of it may be used from
// any thread.
class NextFrameCall {
 public:
  static void Add(Action<> action);
  // Unless an equal one is waiting already.
  static void AddOneTimeCall(Action<> action);
  static bool Contains(const Action<>& action);

  // Saves the stored settings then, once, however often it is asked.
  static void SavePrefs();
};

}  // namespace JXT
