#pragma once

#include "core/Runtime/GUI/CanvasConstructor.h"

namespace JXT {

// The way into the tester menu: six quick taps on its object, then the PIN of the project settings.
class HiddenInformation : public Component, public IPointerClick {
  SCENE(HiddenInformation, Component, active)

 public:
  static void ShowAccessWindow();
  // The menu takes the place of all scenes; closing it leads back to the given one.
  static void ShowWindow(const std::string& backToSceneName);

 private:
  void OnPointerClick(PointerEvent&) override;

  bool active = true;
  int clicksInRow = 0;
  DelayHandle clearing;
};

// Asks for a PIN above the running scene. A wrong one does nothing; a touch beside the window, or
// Cancel, closes it.
class AccessGateWindow : public CanvasConstructor, public IPointerClick {
  SCENE(AccessGateWindow, CanvasConstructor)

 public:
  std::string targetValue;
  Event<> OnSuccess;

  void CheckValidPassword();

 private:
  void OnCreated() override;
  void OnPointerClick(PointerEvent&) override { DestroyWindow(); }

  Ref<InputField> passwordInput;
};

// What the build and the device are, and switches for testers. Other parts of the program add their
// own by HiddenMenuExtension.
class HiddenWindow : public CanvasConstructor {
  SCENE(HiddenWindow, CanvasConstructor)

 public:
  std::string backToSceneName;

 private:
  void OnCreated() override;
  static std::string Information();
  void Close();
};

}  // namespace JXT
