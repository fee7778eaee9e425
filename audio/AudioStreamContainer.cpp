#include "audio/AudioStreamContainer.h"

#include "audio/AudioStream.h"
#include "core/Runtime/Services/CoroutineHandler.h"
#include "core/Runtime/Services/JXTDebug.h"
#include "core/Runtime/Services/NextFrameCall.h"

namespace JXT::Audio {
namespace {

constexpr auto kArea = JXTDebug::Audio;
constexpr const char* kVolumeKey = "jxtgroupvolume";
constexpr const char* kMuteKey = "jxtgroupmuted";

}  // namespace

AudioStreamContainer::AudioStreamContainer(const AudioGroupSettings& settings, std::string name)
    : group_settings(settings),
      _name(std::move(name)),
      volume(StoredVolume(kVolumeKey + _name)),
      mute(Store::GetInt(kMuteKey + _name) == 1),
      solo_playing(settings.isSoloGroup) {
  SceneObject& host = SceneObject::Make("[" + _name + "] AudioSources");
  host.KeepForever();
  src_parent = host;
}

AudioStreamContainer::~AudioStreamContainer() = default;

float AudioStreamContainer::StoredVolume(const std::string& key) {
  const float stored = Store::GetFloat(key, 1);
  return stored >= 0 && stored <= 1 ? stored : 1;
}

// --- Volume and mute ---

void AudioStreamContainer::ApplyVolume(float value) {
  volume = value;
  for (const auto& stream : elements) stream->TuneSource();
  OnGroupVolumeChanged(VolumeMultiplierForStreams());
}

void AudioStreamContainer::SetVolume(float value, bool save_prefs) {
  SetVolume(value, 0, save_prefs);
}

void AudioStreamContainer::SetVolume(float value, float duration, bool save_prefs) {
  if (save_prefs) {
    Store::SetFloat(kVolumeKey + _name, value);
    NextFrameCall::SavePrefs();
  }
  fadeVolumeAction.Stop();
  if (duration > 0) {
    fadeVolumeAction =
        CoroutineHandler::Start(FadeGropupVolume(std::clamp(value, 0.0f, 1.0f), duration), false);
  } else {
    ApplyVolume(value);
  }
}

Routine AudioStreamContainer::FadeGropupVolume(float target, float duration) {
  constexpr float kTick = 0.2f;
  const float step = std::abs(volume - target) / duration * kTick;
  while (volume != target) {
    ApplyVolume(MoveTowards(volume, target, step));
    co_yield RealSeconds(kTick);
  }
}

void AudioStreamContainer::Mute(bool param, bool save_prefs) {
  mute = param;
  if (save_prefs) {
    Store::SetInt(kMuteKey + _name, param);
    NextFrameCall::SavePrefs();
  }
  for (const auto& stream : elements) stream->TuneSource();
  OnGroupMuted.Invoke(param);
}

void AudioStreamContainer::SetHandleTimeScale(bool handle) {
  handle_time_scale = handle;
  for (const auto& stream : elements) stream->TuneSource();
}

// --- What plays ---

PlayingSound AudioStreamContainer::GetPlaying(std::string_view snd_name) const {
  if (snd_name.empty()) return nullptr;
  for (const auto& stream : elements) {
    if (stream->IsPlayingClip(snd_name, true)) return PlayingSound(*stream);
  }
  return nullptr;
}

std::vector<PlayingSound> AudioStreamContainer::GetAllPlaying() const {
  std::vector<PlayingSound> all;
  for (const auto& stream : elements) {
    if (stream->playing()) all.emplace_back(*stream);
  }
  return all;
}

bool AudioStreamContainer::IsSoundPlaying(std::string_view snd_name, bool searchInWholeSequence) {
  if (snd_name.empty()) return false;
  for (const auto& stream : elements) {
    if (stream->IsPlayingClip(snd_name, searchInWholeSequence)) return true;
  }
  int counter = 0;
  OnSoundPlayingRequest(std::string(snd_name), counter);
  return counter > 0;
}

bool AudioStreamContainer::IsSoundPlayingAny() {
  for (const auto& stream : elements) {
    if (stream->playing()) return true;
  }
  int counter = 0;
  OnSoundPlayingRequest("", counter);
  return counter > 0;
}

int AudioStreamContainer::StopSound(std::string_view snd_name, float fade_duration) {
  if (snd_name.empty()) return 0;
  JXTDebugExtensions::Log(kArea, "StopSound ", snd_name, " with fade ", fade_duration);
  int count = 0;
  for (const auto& stream : std::vector(elements)) {
    if (!stream->IsPlayingClip(snd_name, true)) continue;
    stream->Stop(fade_duration);
    ++count;
  }
  OnStopSound(std::string(snd_name), count);
  return count;
}

void AudioStreamContainer::StopSounds(float fade_duration) {
  const auto streams = elements;
  for (const auto& stream : streams) {
    if (stream->playing()) stream->Stop(fade_duration);
  }
  int count = static_cast<int>(streams.size());
  OnStopSound("", count);
}

// --- Streams ---

void AudioStreamContainer::OnPrepareNewSound() {
  if (!solo_playing) return;
  int count = 0;
  for (const auto& stream : std::vector(elements)) {
    if (stream->OnComplete.empty()) {
      stream->Stop();
      ++count;
    } else {
      JXTDebugExtensions::Error(kArea, "[", _name, "] Sound ", stream->GetClipName(),
                                " cannot be stopped due to SOLO playback, as it has listeners for "
                                "OnComplete.");
    }
  }
  OnStopSound("", count);
}

AudioStream& AudioStreamContainer::GetEmpty() {
  for (const auto& stream : elements) {
    if (!stream->playing() && stream->source() && Owns(*stream->source())) return *stream;
  }
  JXTDebugExtensions::Log(kArea, "Creating new stream on group ", _name);
  return BindStream(src_parent->Add<AudioSource>());
}

AudioStream& AudioStreamContainer::BindStream(AudioSource& source) {
  // What it played until now gives way.
  for (const auto& stream : std::vector(elements)) {
    if (stream->source() == &source) stream->Stop();
  }
  return *elements.emplace_back(std::make_shared<AudioStream>(source, *this));
}

void AudioStreamContainer::UnbindStream(const AudioStream& stream) {
  std::erase_if(elements, [&](const auto& each) { return each.get() == &stream; });
}

}  // namespace JXT::Audio
