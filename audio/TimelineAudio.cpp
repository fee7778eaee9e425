#include "audio/TimelineAudio.h"

#include "audio/AudioController.h"
#include "core/Runtime/Localisation/LocalizationManager.h"

namespace JXT::Timeline {

void AudioPlayTrack::OnCreated() {
  for (const auto& clip : clips()) {
    if (dynamic_cast<AudioPlayAsset*>(clip.get())) continue;
    LogError("JXT Audio Track found not supported Clip of ", clip->type().fullName, " with name ",
             clip->name(), " in Timeline: ", object().root().name());
  }
}

engine::ClipPlayer* AudioPlayAsset::CreatePlayable(const engine::Timeline& timeline) {
  const auto clip = FindClip();
  if (!clip) {
    total_duration.reset();
    return nullptr;
  }
  const auto stretch = Stretch(*clip);
  total_duration = clip->length() / stretch.value_or(1);
  const auto track = Get<AudioPlayTrack>();
  stream = AudioHandler({clip});
  stream.Group(track ? track->group : StreamGroup::FX)
      .AllowDuplicate(!track || track->allowDuplicate)
      .IgnorePause(timeline.realTime())
      .Intervals({0})  // no quiet after another line: the pictures don't wait
      .StartTime(skipped())
      .Pitch(stretch.value_or(speed()))
      .Volume(volume)
      .Loop(loop)
      .DisableManagedStopCall();
  return this;
}

void AudioPlayAsset::OnBegan(const engine::TimelineMoment& at) {
  if (at.playing) playing = stream.Start();
}
void AudioPlayAsset::OnBeforeFrame(const engine::TimelineMoment& at) {
  if (at.playing && volume > 0 && playing) playing.Volume(at.weight * volume);
}
void AudioPlayAsset::OnStopped(const engine::TimelineMoment&) {
  playing.Stop();
  playing = nullptr;
}

std::shared_ptr<AudioClip> AudioPlayName::FindClip() {
  return clipName.empty() ? nullptr : AudioController::GetSound(clipName);
}

std::optional<float> AudioPlayName::Stretch(const AudioClip& clip) {
  if (!allow_stretching) return std::nullopt;
  const bool standard =
      LocalizationManager::GetLanguage() == JXTSettings::settings().audio_standard_lang;
  if (standard || standard_duration < 0.1f) {
    standard_duration = clip.length() / std::abs(speed());
    return std::nullopt;
  }
  return std::clamp(clip.length() / standard_duration, 0.85f, 1.15f);
}

}  // namespace JXT::Timeline
