#pragma once

#include "Game/Scripts/Items/Item.h"

namespace Tavimor {

// The music in the background: eight tracks in an order of chance, one after another, from the
// start of the program to its end.
class BackgroungMusicController {
 public:
  static void StartMusic();              // the next track, unless one of them plays
  static const std::string& newSound();  // the track that was started last
};

// --- What scenes put on their objects to be heard ---

// Each time it is switched on.
class OnEnableSound : public Component {
  SCENE(OnEnableSound, Component, _soundName)

 private:
  void OnEnabled() override;

  std::string _soundName = "WellDone";
};

// Each time it is pressed.
class ClickSound : public Component, public IPointerDown {
  SCENE(ClickSound, Component, _soundName)

 private:
  void OnPointerDown(PointerEvent&) override;

  std::string _soundName = "Click";
};

// When it is the item's turn, in place of the line that is being said. Once it has been switched
// off it stays silent.
class PlayVoiceOnItemEnabled : public Component {
  SCENE(PlayVoiceOnItemEnabled, Component, _item, _clipVoiceName)

 private:
  void OnCreated() override;
  void OnDisabled() override;
  void PlayVoice();

  Maybe<Item> _item;  // its own if the scene names none
  std::string _clipVoiceName;
};

// In place of the line that is being said: its step is over. Who has chosen a way out isn't asked.
class PlayVoiseOnStart : public Component {
  SCENE(PlayVoiseOnStart, Component, _delayStart, _nameClip)

 private:
  void OnStarted() override;

  float _delayStart = 0;  // seconds, also while the game is paused
  std::string _nameClip;
};

// When the drop slot beside it has got its thing.
class PlaySoundOnDelivered : public Component {
  SCENE(PlaySoundOnDelivered, Component, _soundName)

 private:
  void OnEnabled() override;
  void Play();

  std::string _soundName;
};

}  // namespace Tavimor
