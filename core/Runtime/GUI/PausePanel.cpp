#include "core/Runtime/GUI/PausePanel.h"

#include "core/Runtime/Services/AdsInterop.h"
#include "core/Runtime/Services/KeyListener.h"
#include "core/Runtime/Services/PauseManager.h"

namespace JXT {

void PausePanel::OnEnabled() {
  DialoguePanel::OnEnabled();
  OnPause(PauseManager::IsPaused());
  Hear(PauseManager::OnPause, {this, &PausePanel::OnPause});
  Hear(Program::Paused(), {this, &PausePanel::OnApplicationPause});
  if (show_on_esc) Hear(KeyListener::OnKeyPressed(), {this, &PausePanel::OnKey});
}

void PausePanel::OnDisabled() {
  DialoguePanel::OnDisabled();
  KeepAwake(false);
  if (PauseManager::IsPaused()) PauseManager::SetPause(false);
}

void PausePanel::OnPause(bool pause) {
  if (!AdsInterop::isFullscreenAdVisible()) ShowPannel(pause);
}

void PausePanel::OnKey(Key key) {
  if (key == Key::Escape) PauseManager::TogglePause();
}

void PausePanel::OnBlockerClick() { PauseManager::SetPause(false); }

void PausePanel::OnApplicationPause(bool pause) {
  if (pause && !ignore_application_pause) PauseManager::SetPause(true);
}

void PausePanel::ShowPannel(bool param, bool use_tween) & {
  DialoguePanel::ShowPannel(param, use_tween);
  KeepAwake(isVisible());  // a higher view may have closed it at once
}

void PausePanel::KeepAwake(bool awake) {
  if (!defaultSleepTimeout) defaultSleepTimeout = Device::SleepTimeout();
  if (*defaultSleepTimeout == Device::kNeverSleep) return;
  Device::SetSleepTimeout(awake ? Device::kNeverSleep : *defaultSleepTimeout);
}

void PauseButton::OnButtonClick() { PauseManager::SetPause(pause); }

void PauseToggleButton::OnButtonClick() { PauseManager::TogglePause(); }

}  // namespace JXT
