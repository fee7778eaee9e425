#pragma once

namespace JXT::Services {

// Asks the store to show its own rating sheet over the game, or opens the game's page in the store
// where that can't be done.
class InAppReview {
 public:
  // The callback always comes, in a later frame.
  static void Launch(Action<> callback = nullptr);
  static void OpenBrowser();
};

}  // namespace JXT::Services
