#pragma once

#include "core/Runtime/GUI/ButtonClickHandler.h"
#include "core/Runtime/GUI/PointerClickHandler.h"

namespace JXT::Audio {

// Gives a button the game's click and a short shake, while the game is paused too.
class ButtonClickSound : public PointerClickBase {
  SCENE(ButtonClickSound, PointerClickBase)

 public:
  static void Play();

 private:
  // A button's own event is heard even when its click has hidden or locked it.
  void OnEnabled() override;
  void Click(PointerEvent&) override;
};

// A switch in the settings: while the toggle is on, what it stands for is switched off.
class AudioToggle : public ToggleButton {
  SCENE(AudioToggle, ToggleButton, ToggleType)

 public:
  enum class Toggles { MusicDeprecated, Sounds, Vibro, FX, Music, Voice };

  Toggles ToggleType = Toggles::Sounds;

 private:
  void OnCreated() override;
  void OnEnabled() override { SetValues(); }
  void SetValues();
  void OnValueChanged(bool param) override;
  bool IsOff() const;

  bool active = true;  // false while it shows the state itself
};

}  // namespace JXT::Audio
