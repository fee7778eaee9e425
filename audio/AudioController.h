#pragma once

#include "audio/AudioHandler.h"
#include "audio/AudioStreamContainer.h"

namespace JXT {

// Every sound of the game comes from here, by its name among the sounds of the present language and
// those that all languages share:
//
//   AudioController::PlaySound("Click");
//   AudioController::PlayVoice("qm_hosp-84").OnComplete({this, &Urn::Open});
//
// Voices and effects end when a scene change has darkened the screen, and none begins until the
// next scene is about to come. Music goes on.
class AudioController {
 public:
  using Clip = std::shared_ptr<AudioClip>;
  using Container = Audio::AudioStreamContainer;

  // --- Playing ---

  static PlayingSound PlaySound(std::string_view snd_name, StreamGroup group = StreamGroup::FX,
                                float volume = 1, bool loop = false);
  static PlayingSound PlaySound(Clip clip, StreamGroup group = StreamGroup::FX, float volume = 1,
                                bool loop = false);
  // One after another, each after a pause of so many seconds.
  static PlayingSound PlaySound(const std::vector<std::string>& snd_names,
                                StreamGroup group = StreamGroup::FX, float interval = 0,
                                float volume = 1, bool loop = false);
  static PlayingSound PlaySound(std::initializer_list<std::string_view> snd_names,
                                StreamGroup group = StreamGroup::FX, float interval = 0,
                                float volume = 1, bool loop = false) {
    return PlaySound(std::vector<std::string>(snd_names.begin(), snd_names.end()), group, interval,
                     volume, loop);
  }
  static PlayingSound PlaySound(std::vector<Clip> clips, StreamGroup group = StreamGroup::FX,
                                std::vector<float> intervals = {}, float volume = 1,
                                bool loop = false);
  // From a source of the caller's. The answer is how long it will take, in seconds.
  static float PlaySound(std::string_view snd_name, AudioSource& custom_src,
                         StreamGroup group = StreamGroup::FX, float volume = 1, bool loop = false,
                         float pitch = 1, Action<> on_complete = nullptr);
  static float PlaySound(Clip clip, AudioSource& custom_src, StreamGroup group = StreamGroup::FX,
                         float volume = 1, bool loop = false, float pitch = 1,
                         Action<> on_complete = nullptr);
  static float PlaySound(const std::vector<std::string>& snd_names, AudioSource& custom_src,
                         StreamGroup group = StreamGroup::FX, float interval = 0, float volume = 1,
                         bool loop = false, float pitch = 1, Action<> on_complete = nullptr);
  static float PlaySound(std::vector<Clip> clips, AudioSource& custom_src,
                         StreamGroup group = StreamGroup::FX, std::vector<float> intervals = {},
                         float volume = 1, bool loop = false, float pitch = 1,
                         Action<> on_complete = nullptr);

  // A line, or a track, that plays already is gone on with.
  static PlayingSound PlayVoice(std::string_view snd_name, float volume = 1, bool loop = false);
  static PlayingSound PlayMusic(std::string_view name, float volume = 1, bool loop = true);
  static PlayingSound PlayMusic(Clip clip, float volume = 1, bool loop = true);

  // After seconds of game time, unless the component's object is switched off before.
  static void PlaySoundWithDelay(Component& owner, std::string name, float delay = 1);
  static void PlayVoiceWithDelay(Component& owner, std::string name, float delay = 1);

  // To be told more, and then started. "||0.5" among the names is a pause.
  static AudioHandler Play(std::string_view snd_name);
  static AudioHandler Play(Clip clip);
  static AudioHandler Play(const std::vector<std::string>& snd_names);
  static AudioHandler Play(std::initializer_list<std::string_view> snd_names) {
    return Play(std::vector<std::string>(snd_names.begin(), snd_names.end()));
  }
  static AudioHandler Play(std::vector<Clip> clips);
  template <class List>
  static AudioHandler PlayRandom(const List& sounds) {
    if (std::empty(sounds)) return Play(sounds);
    return Play(sounds[static_cast<size_t>(Random::Range(0, static_cast<int>(std::size(sounds))))]);
  }
  static Clip GetSound(std::string_view snd_name);

  // --- Stopping, by name in any case; the answer is how many there were ---

  static int StopSound(std::string_view snd_name, float fade_duration = 0);
  static int StopSound(std::string_view snd_name, StreamGroup group);
  static void Release(StreamGroup group);
  static void Release(bool leave_music = false);

  static bool IsSoundPlaying(std::string_view snd_name, bool searchInWholeSequence = false);
  static bool IsSoundPlaying(std::string_view snd_name, StreamGroup group);

  // --- Volumes, 0 to 1; stored only if asked ---

  static void SetVolume(float volume, bool save_prefs = false);  // of everything
  static float GetVolume();
  static void Mute(bool main_mute, bool save_prefs = false) {
    SetVolume(main_mute ? 0.0f : 1.0f, save_prefs);
  }
  static bool IsMuted() { return GetVolume() == 0; }
  static void Pause(bool pause) { Listener::SetPaused(pause); }
  static bool IsPaused() { return Listener::Paused(); }

  static void SetStreamsVolume(StreamGroup group, float volume);
  static void SetSoundsVolume(float volume, bool save_prefs = false);  // all but music
  static void SetMusicVolume(float volume, bool save_prefs = false);
  static float GetGroupVolume(StreamGroup group);
  static void MuteStreams(StreamGroup group, bool mute, bool save_settings = false);
  static void MuteAllStreams(bool mute, bool save_prefs = false);
  static void EnableSounds(bool enable, bool save_prefs = false) {
    MuteAllStreams(!enable, save_prefs);
  }
  static bool IsEnabledSounds();  // something can be heard
  static void EnableMusic(bool enable) { MuteStreams(StreamGroup::MUSIC, !enable, true); }
  // For settings that have one switch for music and one for all else.
  static bool IsGroupSettingsMuted(StreamGroup group);

  // --- Groups ---

  static Container* GetGroup(StreamGroup group);  // none, with an error, for one that isn't there
  static const std::vector<std::unique_ptr<Container>>& GetGroups();
  static std::vector<Container*> GetGroups(bool music_like);

  // --- Scene changes ---

  // Whether sounds may begin now.
  static bool IsValidPlay();
  // Whether voices and effects end with their scene; at first they do.
  static void ReleaseOnChangeScene(bool enabled);

 private:
  static void OnSceneTransitionStart();
  static void OnSceneLoadProgressChange(float percent);

  static inline bool valid_play = true;
};

using AudioControllerBase = AudioController;  // nothing uses this name yet

}  // namespace JXT

using JXT::AudioController;
using JXT::AudioControllerBase;
