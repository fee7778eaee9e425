#pragma once

#include "core/Runtime/GUI/WarningPanel.h"

namespace JXT {

// The back key asks whether to leave the game; pressed again, it takes the question back.
class QuitMenu : public Component {
  SCENE(QuitMenu, Component, localizationKey, defaultMessage, ShowQuitDialogue, HideDialogue)

 public:
  void ShowQuitDialogue();
  void HideDialogue();

 private:
  void OnEnabled() override;
  void OnKey(Key key);

  std::string localizationKey = "quit_dialogue";
  std::string defaultMessage = "Do you want to quit ?";
  Ref<WarningPanel> panel;
};

}  // namespace JXT
