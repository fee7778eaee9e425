#pragma once

#include "audio/AudioHandler.h"
#include "core/Runtime/Services/JXTSettings.h"
#include "core/Runtime/Services/SafeEvent.h"

namespace JXT::Audio {

// One group of sounds, as effects or music: its volume and its mute, and the sources that play it,
// which survive scene changes and are used again.
class AudioStreamContainer : public Object {
 public:
  AudioStreamContainer(const AudioGroupSettings& settings, std::string name);
  ~AudioStreamContainer() override;

  // Full where nothing sensible is stored.
  static float StoredVolume(const std::string& key);

  const std::string& name() const { return _name; }
  bool IsMusicLike() const { return group_settings.isMusicLike; }
  bool Solo() const { return solo_playing; }  // a new sound ends the others
  void SetSolo(bool solo) { solo_playing = solo; }

  float Volume() const { return volume; }  // 0 to 1
  void SetVolume(float value, bool save_prefs = false);
  void SetVolume(float value, float duration, bool save_prefs = false);  // in real seconds
  float VolumeMultiplierForStreams() const { return volume * group_settings.volume_multiplier; }
  bool IsMuted() const { return mute; }
  void Mute(bool param, bool save_prefs = false);
  // Whether the pitch follows the game's time scale; for testers.
  bool HandleTimeScale() const { return handle_time_scale; }
  void SetHandleTimeScale(bool handle);

  PlayingSound GetPlaying(std::string_view snd_name) const;  // the first of that name, in any case
  std::vector<PlayingSound> GetAllPlaying() const;
  bool IsSoundPlaying(std::string_view snd_name, bool searchInWholeSequence = false);
  bool IsSoundPlayingAny();
  int StopSound(std::string_view snd_name, float fade_duration = 0);  // how many there were
  void StopSounds(float fade_duration = 0);

  // Another player of sounds adds its own to the number that is asked for, or that was stopped; an
  // empty name means all.
  Event<const std::string&, int&> OnSoundPlayingRequest, OnStopSound;
  Event<float> OnGroupVolumeChanged;  // as it reaches the sources
  SafeEvent<bool> OnGroupMuted;

  // --- For requests and streams ---

  void OnPrepareNewSound();  // ends what may not go on beside it
  AudioStream& GetEmpty();   // one that plays nothing
  AudioStream& BindStream(AudioSource& source);
  void UnbindStream(const AudioStream& stream);
  bool Owns(const AudioSource& source) const { return &source.object() == src_parent.get(); }

 private:
  void ApplyVolume(float value);
  Routine FadeGropupVolume(float target, float duration);

  AudioGroupSettings group_settings;
  std::string _name;
  Ref<SceneObject> src_parent;
  std::vector<std::shared_ptr<AudioStream>> elements;
  float volume = 1;
  bool mute = false;
  bool solo_playing = false;
  bool handle_time_scale = false;
  RoutineHandle fadeVolumeAction;
};

}  // namespace JXT::Audio
