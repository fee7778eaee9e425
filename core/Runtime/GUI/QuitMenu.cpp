#include "core/Runtime/GUI/QuitMenu.h"

#include "core/Runtime/Localisation/LocalizationManager.h"
#include "core/Runtime/Services/KeyListener.h"

namespace JXT {

void QuitMenu::OnEnabled() { Hear(KeyListener::OnKeyPressed(), {this, &QuitMenu::OnKey}); }

void QuitMenu::OnKey(Key key) {
  if (key == Key::Escape) ShowQuitDialogue();
}

void QuitMenu::ShowQuitDialogue() {
  if (panel && !panel->closing()) return HideDialogue();
  panel = WarningPanel::Show(LocalizationManager::GetString(localizationKey, defaultMessage), false)
              .OnAccept(&Program::Quit, false)
              .OnCancel()
              .OnFadeClick();
}

void QuitMenu::HideDialogue() {
  if (panel) panel->HideMessage();
  panel = nullptr;
}

}  // namespace JXT
