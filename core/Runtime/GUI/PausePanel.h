#pragma once

#include "core/Runtime/GUI/ButtonClickHandler.h"
#include "core/Runtime/GUI/DialoguePanel.h"

namespace JXT {

// Is open while the game is paused. The back key pauses and goes on, and the screen doesn't go to
// sleep meanwhile. A scene has at most one of this, QuitMenu and SwitchBackToScene: all three
// answer the back key.
class PausePanel : public DialoguePanel {
  SCENE(PausePanel, DialoguePanel, show_on_esc, ignore_application_pause, IgnoreApplicationPause)

 public:
  void IgnoreApplicationPause(bool param) { ignore_application_pause = param; }
  using DialoguePanel::ShowPannel;
  void ShowPannel(bool param, bool use_tween) & override;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnBlockerClick() override;

 private:
  void OnPause(bool pause);
  void OnKey(Key key);
  void OnApplicationPause(bool pause);
  void KeepAwake(bool awake);

  bool show_on_esc = true;
  bool ignore_application_pause = true;    // off: the game is paused when the program was
  std::optional<int> defaultSleepTimeout;  // as it was when first seen
};

class PauseButton : public ButtonClickHandler {
  SCENE(PauseButton, ButtonClickHandler, pause)
  void OnButtonClick() override;

  bool pause = false;
};

// No room uses it yet.
class PauseToggleButton : public ButtonClickHandler {
  SCENE(PauseToggleButton, ButtonClickHandler)
  void OnButtonClick() override;
};

}  // namespace JXT
