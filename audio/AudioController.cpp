#include "audio/AudioController.h"

#include <array>
#include <charconv>

#include "audio/SpeechFirst.h"
#include "audio/Takes.h"
#include "core/Runtime/GUI/CanvasConstructor.h"
#include "core/Runtime/HiddenMenu/HiddenMenuExtension.h"
#include "core/Runtime/HiddenMenu/TestHelper.h"
#include "core/Runtime/Localisation/LocalizationManager.h"
#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "core/Runtime/Services/AdsInterop.h"
#include "core/Runtime/Services/JXTDebug.h"
#include "core/Runtime/Services/NextFrameCall.h"
#include "core/Runtime/Utils/Utils.h"

namespace JXT {
namespace {

constexpr auto kArea = JXTDebug::Audio;
constexpr const char* kMainVolumeKey = "JXTMainVolume";
constexpr std::string_view kPause = "||";

void ApplyMainVolume(float volume) {
  Listener::SetVolume(volume);
  AdsInterop::SetMuteSounds(volume < 0.01f);
}

std::string DefaultNameOfGroup(size_t index) {
  const std::string name = EnumName(static_cast<StreamGroup>(index));
  return name.empty() ? Join("Id ", index) : name;
}

float ReadPause(std::string_view entry) {
  float seconds = 0;
  entry.remove_prefix(kPause.size());
  std::from_chars(entry.data(), entry.data() + entry.size(), seconds);
  return std::max(0.0f, seconds);
}

// What the finger sets off all the time would soon tire the ear: each time it is another pitch's
// turn, up to a half tone beside the recording.
float PitchOf(std::string_view snd_name) {
  constexpr std::array<std::string_view, 3> kOften{"Click", "Button - Click", "Drop"};
  constexpr std::array kPitches{1.0f, 1.04f, 0.97f, 1.02f, 0.95f};
  static size_t turn = 0;
  const bool often = std::ranges::any_of(
      kOften, [&](std::string_view name) { return Utils::EqualIgnoringCase(name, snd_name); });
  return often ? kPitches[turn++ % kPitches.size()] : 1;
}

const Utility::HiddenMenuExtension kMuteMusic(
    Utility::HiddenMenuExtension::Utility, "AddMuteMusicToHiddenMenu", [](RectTransform& parent) {
      const auto* music = AudioController::GetGroup(StreamGroup::MUSIC);
      CanvasConstructor::AddToggle(parent, "Enable Music", music && !music->IsMuted(), [](bool on) {
        AudioController::MuteStreams(StreamGroup::MUSIC, !on);
      });
    });

AudioHandler Spaced(const std::vector<std::string>& snd_names, float interval) {
  auto request = AudioController::Play(snd_names);
  if (interval > 0) request.AddIntervals(std::vector(snd_names.size(), interval));
  return request;
}

float StartOn(AudioSource& source, AudioHandler& request, Action<> on_complete) {
  return request.OnComplete(std::move(on_complete)).Start(source).TimeLeft();
}

}  // namespace

// --- Groups ---

const std::vector<std::unique_ptr<AudioController::Container>>& AudioController::GetGroups() {
  static const auto groups = [] {
    ApplyMainVolume(Container::StoredVolume(kMainVolumeKey));
    std::vector<std::unique_ptr<Container>> made;
    for (const AudioGroupSettings& settings : JXTSettings::settings().audio_groups) {
      made.push_back(std::make_unique<Container>(settings, DefaultNameOfGroup(made.size())));
    }
    Audio::SpeechFirst::Start();
    ReleaseOnChangeScene(true);
    SceneLoaderBase::OnLoadProgressChange += &AudioController::OnSceneLoadProgressChange;
    TestHelper::OnTimeScaled += [] {
      for (const auto& group : GetGroups()) group->SetHandleTimeScale(true);
    };
    return made;
  }();
  return groups;
}

std::vector<AudioController::Container*> AudioController::GetGroups(bool music_like) {
  std::vector<Container*> found;
  for (const auto& group : GetGroups()) {
    if (group->IsMusicLike() == music_like) found.push_back(group.get());
  }
  return found;
}

AudioController::Container* AudioController::GetGroup(StreamGroup group) {
  const auto index = static_cast<size_t>(group);
  if (index < GetGroups().size()) return GetGroups()[index].get();
  JXTDebugExtensions::Error(kArea, "There is no group of sounds number ", index);
  return nullptr;
}

// --- Playing ---

PlayingSound AudioController::PlaySound(std::string_view snd_name, StreamGroup group, float volume,
                                        bool loop) {
  return Play(snd_name).Group(group).Volume(volume).Loop(loop).Start();
}
PlayingSound AudioController::PlaySound(Clip clip, StreamGroup group, float volume, bool loop) {
  return Play(std::move(clip)).Group(group).Volume(volume).Loop(loop).Start();
}
PlayingSound AudioController::PlaySound(const std::vector<std::string>& snd_names,
                                        StreamGroup group, float interval, float volume,
                                        bool loop) {
  return Spaced(snd_names, interval).Group(group).Volume(volume).Loop(loop).Start();
}
PlayingSound AudioController::PlaySound(std::vector<Clip> clips, StreamGroup group,
                                        std::vector<float> intervals, float volume, bool loop) {
  auto request = Play(std::move(clips));
  return request.Group(group).Volume(volume).Loop(loop).Intervals(std::move(intervals)).Start();
}

float AudioController::PlaySound(std::string_view snd_name, AudioSource& custom_src,
                                 StreamGroup group, float volume, bool loop, float pitch,
                                 Action<> on_complete) {
  return StartOn(custom_src, Play(snd_name).Group(group).Volume(volume).Loop(loop).Pitch(pitch),
                 std::move(on_complete));
}
float AudioController::PlaySound(Clip clip, AudioSource& custom_src, StreamGroup group,
                                 float volume, bool loop, float pitch, Action<> on_complete) {
  return StartOn(custom_src,
                 Play(std::move(clip)).Group(group).Volume(volume).Loop(loop).Pitch(pitch),
                 std::move(on_complete));
}
float AudioController::PlaySound(const std::vector<std::string>& snd_names, AudioSource& custom_src,
                                 StreamGroup group, float interval, float volume, bool loop,
                                 float pitch, Action<> on_complete) {
  return StartOn(custom_src,
                 Spaced(snd_names, interval).Group(group).Volume(volume).Loop(loop).Pitch(pitch),
                 std::move(on_complete));
}
float AudioController::PlaySound(std::vector<Clip> clips, AudioSource& custom_src,
                                 StreamGroup group, std::vector<float> intervals, float volume,
                                 bool loop, float pitch, Action<> on_complete) {
  return StartOn(custom_src,
                 Play(std::move(clips))
                     .Intervals(std::move(intervals))
                     .Group(group)
                     .Volume(volume)
                     .Loop(loop)
                     .Pitch(pitch),
                 std::move(on_complete));
}

PlayingSound AudioController::PlayVoice(std::string_view snd_name, float volume, bool loop) {
  return Play(snd_name).LikeVoice().AllowDuplicate(false).Volume(volume).Loop(loop).Start();
}
PlayingSound AudioController::PlayMusic(std::string_view name, float volume, bool loop) {
  return Play(name).LikeMusic().AllowDuplicate(false).Volume(volume).Loop(loop).Start();
}
PlayingSound AudioController::PlayMusic(Clip clip, float volume, bool loop) {
  return Play(std::move(clip)).LikeMusic().AllowDuplicate(false).Volume(volume).Loop(loop).Start();
}

void AudioController::PlaySoundWithDelay(Component& owner, std::string name, float delay) {
  owner.StartRoutine([](std::string name, float delay) -> Routine {
    co_yield Seconds(delay);
    PlaySound(name);
  }(std::move(name), delay));
}
void AudioController::PlayVoiceWithDelay(Component& owner, std::string name, float delay) {
  owner.StartRoutine([](std::string name, float delay) -> Routine {
    co_yield Seconds(delay);
    PlayVoice(name);
  }(std::move(name), delay));
}

AudioHandler AudioController::Play(std::string_view snd_name) {
  Clip clip = Audio::NextTake(snd_name);
  return clip ? AudioHandler({std::move(clip)}).Pitch(PitchOf(snd_name)) : AudioHandler();
}

AudioHandler AudioController::Play(Clip clip) {
  if (clip) return AudioHandler({std::move(clip)});
  JXTDebugExtensions::Error(kArea, "You're trying to play a NULL AudioClip! Check it.");
  return {};
}

AudioHandler AudioController::Play(std::vector<Clip> clips) {
  if (!clips.empty() && clips.front()) return AudioHandler(std::move(clips));
  JXTDebugExtensions::Error(kArea, clips.empty()
                                       ? "ArgumentNull - AudioClips can not be empty!"
                                       : "You're trying to play a NULL AudioClip! Check it.");
  return {};
}

AudioHandler AudioController::Play(const std::vector<std::string>& snd_names) {
  if (snd_names.empty()) {
    JXTDebugExtensions::Error(kArea, "ArgumentNull - Audio clip names can not be empty!");
    return {};
  }
  if (snd_names.size() == 1) return Play(snd_names.front());

  std::vector<Clip> clips;
  std::vector<float> intervals;
  float pause = 0;
  std::string all;
  for (const std::string& name : snd_names) {
    all += (all.empty() ? "" : ", ") + name;
    if (name.starts_with(kPause)) {
      pause += ReadPause(name);
    } else if (Clip clip = Audio::NextTake(name)) {
      clips.push_back(std::move(clip));
      intervals.push_back(std::exchange(pause, 0.0f));
    }
  }
  if (clips.empty()) {
    JXTDebugExtensions::Error(kArea, "No sound was found for a queue! Sound Names: ", all);
    return {};
  }
  if (pause > 0) intervals.push_back(pause);
  return AudioHandler(std::move(clips), std::move(intervals));
}

AudioController::Clip AudioController::GetSound(std::string_view snd_name) {
  return LocalizationManager::GetSound(snd_name);
}

// --- Stopping ---

int AudioController::StopSound(std::string_view snd_name, float fade_duration) {
  int count = 0;
  for (const auto& group : GetGroups()) count += group->StopSound(snd_name, fade_duration);
  return count;
}
int AudioController::StopSound(std::string_view snd_name, StreamGroup group) {
  auto* container = GetGroup(group);
  return container ? container->StopSound(snd_name) : 0;
}
void AudioController::Release(StreamGroup group) {
  if (auto* container = GetGroup(group)) container->StopSounds();
}
void AudioController::Release(bool leave_music) {
  for (const auto& group : GetGroups()) {
    if (!leave_music || !group->IsMusicLike()) group->StopSounds();
  }
}

bool AudioController::IsSoundPlaying(std::string_view snd_name, bool searchInWholeSequence) {
  return std::any_of(GetGroups().begin(), GetGroups().end(), [&](const auto& group) {
    return group->IsSoundPlaying(snd_name, searchInWholeSequence);
  });
}
bool AudioController::IsSoundPlaying(std::string_view snd_name, StreamGroup group) {
  auto* container = GetGroup(group);
  return container && container->IsSoundPlaying(snd_name);
}

// --- Volumes ---

void AudioController::SetVolume(float volume, bool save_prefs) {
  GetGroups();  // they bring the stored volume
  if (save_prefs) {
    Store::SetFloat(kMainVolumeKey, volume);
    NextFrameCall::SavePrefs();
    ApplyMainVolume(volume);
  } else {
    Listener::SetVolume(volume);
  }
}
float AudioController::GetVolume() {
  GetGroups();
  return Listener::Volume();
}

void AudioController::SetStreamsVolume(StreamGroup group, float volume) {
  if (auto* container = GetGroup(group)) container->SetVolume(volume);
}
void AudioController::SetSoundsVolume(float volume, bool save_prefs) {
  for (auto* group : GetGroups(false)) group->SetVolume(volume, save_prefs);
}
void AudioController::SetMusicVolume(float volume, bool save_prefs) {
  for (auto* group : GetGroups(true)) group->SetVolume(volume, save_prefs);
}
float AudioController::GetGroupVolume(StreamGroup group) {
  const auto* container = GetGroup(group);
  return container ? container->Volume() : 0;
}
void AudioController::MuteStreams(StreamGroup group, bool mute, bool save_settings) {
  if (auto* container = GetGroup(group)) container->Mute(mute, save_settings);
}
void AudioController::MuteAllStreams(bool mute, bool save_prefs) {
  for (const auto& group : GetGroups()) group->Mute(mute, save_prefs);
}
bool AudioController::IsEnabledSounds() {
  return !IsMuted() && std::any_of(GetGroups().begin(), GetGroups().end(),
                                   [](const auto& group) { return !group->IsMuted(); });
}
bool AudioController::IsGroupSettingsMuted(StreamGroup group) {
  const auto* container = GetGroup(group);
  if (!container) return false;
  return GetGroup(container->IsMusicLike() ? StreamGroup::MUSIC : StreamGroup::FX)->IsMuted();
}

// --- Scene changes ---

bool AudioController::IsValidPlay() {
  GetGroups();  // they listen to scene changes
  if (!valid_play && !SceneLoaderBase::IsLoadingLevel()) valid_play = true;
  return valid_play;
}

void AudioController::ReleaseOnChangeScene(bool enabled) {
  SceneLoaderBase::OnScreenObscured -= &AudioController::OnSceneTransitionStart;
  if (enabled) SceneLoaderBase::OnScreenObscured += &AudioController::OnSceneTransitionStart;
}

void AudioController::OnSceneTransitionStart() {
  valid_play = false;  // what ends may not set off another one
  Release(true);
}

// The new scene's components are there when more than half is told.
void AudioController::OnSceneLoadProgressChange(float percent) { valid_play = percent > 0.5f; }

}  // namespace JXT
