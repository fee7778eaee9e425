#pragma once

namespace JXT {

// The store itself offers updates (InAppUpdate), so this check never finds one.
class CheckVersionModule {
 public:
  static inline Event<std::string> OnVersionChecked;
  static bool IsAvailableUpdateApp() { return false; }
};

// Led to the store's page before the store itself offered updates; it stays hidden.
// No room uses it yet.
class UpdateAppButton : public Component {
  SCENE(UpdateAppButton, Component)
  void OnCreated() override { object().SetActive(false); }
};

}  // namespace JXT
