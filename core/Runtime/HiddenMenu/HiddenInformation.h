#pragma once

namespace JXT {

// The way into the tester menu: six quick taps on its object, then the PIN of the project settings.
class HiddenInformation : public Component, public IPointerClick {
  SCENE(HiddenInformation, Component, active)

 public:
  static void ShowAccessWindow();
  static void ShowWindow(const std::string& backToSceneName);

 private:
  void OnPointerClick(PointerEvent&) override;

  bool active = true;
  int clicksInRow = 0;
  DelayHandle clearing;
};

}  // namespace JXT
