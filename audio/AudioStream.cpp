#include "audio/AudioStream.h"

#include "audio/AudioController.h"
#include "audio/SpeechFirst.h"
#include "audio/Takes.h"
#include "core/Runtime/Services/CatchedException.h"
#include "core/Runtime/Services/CoroutineHandler.h"
#include "core/Runtime/Services/JXTDebug.h"
#include "core/Runtime/Utils/Utils.h"
#include "engine/base/Trace.h"

namespace JXT::Audio {
namespace {

std::vector<std::string> NamesOf(const std::vector<std::shared_ptr<AudioClip>>& clips) {
  std::vector<std::string> names;
  for (const auto& clip : clips) names.push_back(clip ? clip->name() : "-");
  return names;
}

}  // namespace

AudioStream::AudioStream(AudioSource& source, AudioStreamContainer& container)
    : src(source), container(container) {
  source.SetPlayOnStart(false);
}

// --- Playing ---

void AudioStream::Play(const AudioHandler& request, bool firstOnly) {
  if (!src) return JXTDebugExtensions::Error(JXTDebug::Audio, "Play is called on null AudioSource");
  ++_play;
  OnComplete = request.complete_action;
  OnStop.Clear();
  for (const Action<>& call : request.stop_action) OnStop += call;

  _playing = true;
  _paused = mute_self = false;
  volume_self = request._volume;
  pitch_self = request._pitch;
  src->Stop();
  src->SetIgnoresPause(request.ignore_pause);
  TuneSource();

  if (firstOnly) {
    src->SetLoop(request.loop());
    PlayClip(request.audio_clips.front(), request.start_time);
    if (!request.loop() && request.managed_call_stop) StartSoundStopMonitor();
  } else {
    src->SetLoop(false);
    _sequence = {request.audio_clips, request.intervals, request.CalculateFullLength(),
                 request.repeats};
    JXTDebugExtensions::Log(JXTDebug::Audio, "Playing sequence ",
                            Utils::ConvertToString(NamesOf(request.audio_clips)));
    _progress = CoroutineHandler::Start(PlaySequence(), false);
  }
}

void AudioStream::PlayClip(std::shared_ptr<AudioClip> clip, float from) {
  const float length = clip ? clip->length() : 0;
  src->SetClip(std::move(clip));
  src->SetPosition(from > 0 && length > 0 ? std::fmod(from, length) : 0);
  src->Play();
  if (Traced() && src->playing()) Trace(container.name(), GetClipName());
  LogClip("Play");
}

void AudioStream::StartSoundStopMonitor() {
  if (!_progress) _progress = CoroutineHandler::Start(StopMonitor(), false);
}

Routine AudioStream::StopMonitor() {
  do co_yield NextFrame();
  while (!HasEnded());
  CompleteStream();
}

Routine AudioStream::PlaySequence() {
  bool again = true;
  while (src && again) {
    for (size_t i = 0; src && i <= _sequence->clips.size(); ++i) {
      if (i < _sequence->clips.size()) src->SetClip(_sequence->clips[i]);  // known during its pause
      if (i < _sequence->intervals.size()) {
        const float pause = _sequence->intervals[i];
        co_yield src->ignoresPause() ? Wait(RealSeconds(pause)) : Wait(Seconds(pause));
      }
      if (!src || i == _sequence->clips.size()) break;
      if (_sequence->clips[i]) PlayClip(_sequence->clips[i]);
      do co_yield NextFrame();
      while (!HasEnded());
    }
    int& left = _sequence->repeats;
    again = left < 0 || left-- > 1;
  }
  CompleteStream();
}

bool AudioStream::HasEnded() {
  if (!src) return true;
  if (container.HandleTimeScale()) TuneSource();  // the scale may have changed
  return !_paused && !src->playing() && src->position() == 0;
}

void AudioStream::CompleteStream() {
  if (!_playing) return;
  const auto self = shared_from_this();
  const auto listeners = std::exchange(OnComplete, {});
  LogClip("Completed");
  if (&container == AudioController::GetGroup(StreamGroup::VOICE))
    SpeechFirst::LineEnded(GetClipName());
  Stop();
  try {
    for (const Action<>& call : listeners) call();
  } catch (...) {
    CatchedException::Log("Audio On Complete");
  }
}

void AudioStream::Stop() {
  if (!_playing) return;
  const auto self = shared_from_this();  // a source that isn't the group's goes with its stream
  _fade.Stop();
  _progress.Stop();
  _progress = {};
  _sequence.reset();
  _playing = _paused = false;
  if (!HasPooledSource()) container.UnbindStream(*this);
  if (src) {
    LogClip("Stopped");
    src->SetClip(nullptr);
  }
  OnComplete.clear();
  OnStop.InvokeAndClear();
}

void AudioStream::Stop(float fade_duration) {
  const bool waits = src && _sequence && !src->playing();  // it would begin while it fades
  if (!src || waits) return Stop();
  if (!src->loop()) fade_duration = std::min(fade_duration, GetTimeLeft());
  SetSmoothVolume(fade_duration, 0, {this, [this] { Stop(); }});
}

void AudioStream::Pause(bool pause) {
  if (!src) {
    return JXTDebugExtensions::Error(JXTDebug::Audio, "Pause is called on null AudioSource");
  }
  if (!_playing) {
    return JXTDebugExtensions::Error(JXTDebug::Audio, "Pause is called on non-playing AudioStream");
  }
  if (std::exchange(_paused, pause) != pause) pause ? src->Pause() : src->Resume();
}

// --- How it sounds ---

void AudioStream::TuneSource() {
  if (!src) return;
  const bool scaled = container.HandleTimeScale() && !src->ignoresPause();
  src->SetVolume(volume_self * container.VolumeMultiplierForStreams() *
                 SpeechFirst::ShareOf(container));
  src->SetMuted(mute_self || container.IsMuted());
  src->SetPitch(scaled ? pitch_self * Time::Scale() : pitch_self);
}

void AudioStream::SetVolume(float volume) {
  volume_self = volume;
  TuneSource();
}
void AudioStream::SetPitch(float pitch) {
  pitch_self = pitch;
  TuneSource();
}
void AudioStream::SetMute(bool mute) {
  mute_self = mute;
  TuneSource();
}

void AudioStream::SetSmoothVolume(float duration, float target, Action<> callback) {
  _fade.Stop();
  if (duration > 0) {
    _fade = CoroutineHandler::Start(
        FadeVolume(std::clamp(target, 0.0f, 1.0f), duration, std::move(callback)), false);
  } else {
    SetVolume(target);
    callback();
  }
}

Routine AudioStream::FadeVolume(float target, float duration, Action<> callback) {
  const float speed = Utils::CalcMultiplier(volume_self, target, duration);
  while (volume_self != target) {
    const float passed = src && src->ignoresPause() ? Time::RealDelta() : Time::Delta();
    SetVolume(MoveTowards(volume_self, target, speed * passed));
    co_yield NextFrame();
  }
  callback();
}

int AudioStream::Loops() const {
  return _sequence ? _sequence->repeats : src && src->loop() ? -1 : 0;
}

void AudioStream::SetLoops(int repetitions) {
  if (!src) return;
  if (_sequence) {
    _sequence->repeats = repetitions;
  } else if (repetitions > 1) {
    LogClip(
        "Set repetitions not supported for started single play. Try set number of repetitions "
        "before Start playback.",
        true);
  } else if (repetitions < 0) {
    src->SetLoop(true);
    _progress.Stop();
    _progress = {};
  } else {
    src->SetLoop(false);
    StartSoundStopMonitor();
  }
}

// --- What it tells ---

float AudioStream::GetLength() const {
  if (_sequence) return _sequence->length;
  return src && src->clip() ? src->clip()->length() / std::abs(pitch_self) : 0;
}

float AudioStream::GetTimeLeft() const {
  if (!_playing || !src || (!_sequence && !src->clip())) return 0.1f;
  if (_sequence) return _sequence->length;
  return (src->clip()->length() - src->position()) / std::abs(pitch_self);
}

bool AudioStream::IsPlayingClip(std::string_view clip_name, bool searchInWholeSequence) const {
  if (!_playing) return false;
  if (searchInWholeSequence && _sequence) {
    return std::any_of(_sequence->clips.begin(), _sequence->clips.end(), [&](const auto& clip) {
      return clip && Utils::EqualIgnoringCase(LineOf(*clip), clip_name);
    });
  }
  return Utils::EqualIgnoringCase(GetClipName(), clip_name);
}

std::string AudioStream::GetClipName() const {
  return src && src->clip() ? LineOf(*src->clip()) : "";
}

void AudioStream::LogClip(std::string_view what, bool error) const {
  if (!error && !JXTSettings::settings().audio_controller_debug) return;
  const std::string text =
      Join("Audio: ", src ? src->name() : "source is missing", " [", GetClipName(), "] ", what);
  error ? LogError(text) : Log(text);
}

}  // namespace JXT::Audio
