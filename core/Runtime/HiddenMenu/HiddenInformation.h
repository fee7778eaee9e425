#pragma once

#include "core/Runtime/GUI/CanvasConstructor.h"

namespace JXT {

// The way into the tester menu: six quick taps on its object, then the PIN of the project settings.
class HiddenInformation : public Component, public IPointerClick {
  SCENE(HiddenInformation, Component, active)

 public:
  static inline bool isOpened = false;  // the menu has been opened since the program started
  static inline Event<RectTransform&> onCreateGUI;  // adds rows to the menu's column

  static void ShowAccessWindow();
  // The menu takes the place of all scenes; closing it leads back to the given one.
  static void ShowWindow(const std::string& backToSceneName);

 private:
  void OnPointerClick(PointerEvent&) override;

  bool active = true;
  int clicksInRow = 0;
  DelayHandle clearing;
};

// Asks for a PIN above the running scene. A wrong one does nothing; a touch beside the window,
// Cancel or the back key closes it.
class AccessGateWindow : public CanvasConstructor, public IPointerClick {
  SCENE(AccessGateWindow, CanvasConstructor)

 public:
  std::string targetValue;
  Event<> OnSuccess;

  static bool IsShown() { return bool(shown); }
  void CheckValidPassword();

 private:
  void OnCreated() override;
  void OnPointerClick(PointerEvent&) override { DestroyWindow(); }

  static inline Ref<AccessGateWindow> shown;

  Ref<InputField> passwordInput;
};

// What the build and the device are, and switches for testers. Other parts of the program add their
// own by HiddenMenuExtension.
class HiddenWindow : public CanvasConstructor {
  SCENE(HiddenWindow, CanvasConstructor)

 public:
  std::string backToSceneName;
  // The area that scrolls, as large as the safe area. A block that needs room for something else
  // moves its anchors: column.GetInParents<HiddenWindow>()->mainScrollRect.
  Ref<RectTransform> mainScrollRect;

 private:
  void OnCreated() override;
  static std::string Information();
  void Close();
};

}  // namespace JXT
