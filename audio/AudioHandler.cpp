#include "audio/AudioHandler.h"

#include "audio/AudioController.h"
#include "audio/AudioStream.h"
#include "audio/SpeechFirst.h"
#include "audio/Takes.h"
#include "core/Runtime/Services/DelayedCallHandler.h"
#include "core/Runtime/Services/JXTDebug.h"
#include "core/Runtime/Services/NextFrameCall.h"

namespace JXT::Audio {

AudioHandler::AudioHandler(std::vector<Clip> clips, std::vector<float> intervals)
    : audio_clips(std::move(clips)), intervals(std::move(intervals)) {}

bool AudioHandler::BeforeStart(const char* setting) const {
  if (!isSoundStarted()) return true;
  JXTDebugExtensions::Error(JXTDebug::Audio, "Can't be changed ", setting, " after start");
  return false;
}

AudioHandler& AudioHandler::Group(StreamGroup group) {
  if (BeforeStart("Group")) _group = group;
  return *this;
}
AudioHandler& AudioHandler::AllowDuplicate(bool allow) {
  if (BeforeStart("AllowDuplicate")) duplicates_allowed = allow;
  return *this;
}
AudioHandler& AudioHandler::IgnorePause(bool ignore) {
  if (BeforeStart("Ignore Pause")) ignore_pause = ignore;
  return *this;
}
AudioHandler& AudioHandler::Intervals(std::vector<float> pauses) {
  if (BeforeStart("Intervals")) intervals = std::move(pauses);
  return *this;
}
AudioHandler& AudioHandler::AddIntervals(const std::vector<float>& pauses) {
  if (!BeforeStart("Intervals") || pauses.empty()) return *this;
  if (intervals.empty()) intervals.resize(pauses.size());
  for (size_t i = 0; i < std::min(intervals.size(), pauses.size()); ++i) intervals[i] += pauses[i];
  return *this;
}
AudioHandler& AudioHandler::StartTime(float seconds) {
  if (BeforeStart("StartTime")) start_time = seconds;
  return *this;
}
AudioHandler& AudioHandler::DisableManagedStopCall() {
  managed_call_stop = false;
  return *this;
}

AudioHandler& AudioHandler::Volume(float volume) {
  if (isSoundStarted()) {
    playingSound.Volume(volume);
  } else {
    _volume = volume < 0 ? 1 : volume;
  }
  return *this;
}
AudioHandler& AudioHandler::Pitch(float pitch) {
  if (isSoundStarted()) {
    playingSound.Pitch(pitch);
  } else {
    _pitch = pitch;
  }
  return *this;
}
AudioHandler& AudioHandler::Loop(bool loop) { return Loops(loop ? -1 : 0); }
AudioHandler& AudioHandler::Loops(int repetitions) {
  if (isSoundStarted()) {
    playingSound.Loops(repetitions);
  } else {
    repeats = repetitions;
  }
  return *this;
}
AudioHandler& AudioHandler::OnComplete(Action<> callback) {
  if (isSoundStarted()) {
    playingSound.OnComplete(std::move(callback));
  } else if (callback) {
    complete_action.push_back(std::move(callback));
  }
  return *this;
}
AudioHandler& AudioHandler::OnStop(Action<> callback) {
  if (isSoundStarted()) {
    playingSound.OnStop(std::move(callback));
  } else if (callback) {
    stop_action.push_back(std::move(callback));
  }
  return *this;
}

PlayingSound AudioHandler::InternalStart(Ref<AudioSource> source) {
  playingSound = nullptr;
  if (audio_clips.empty()) {
    for (const Action<>& call : complete_action) NextFrameCall::Add(call);
    for (const Action<>& call : stop_action) NextFrameCall::Add(call);
    return playingSound;
  }
  if (!AudioController::IsValidPlay()) {
    for (const Action<>& call : stop_action) DelayedCallHandler::Invoke(call, 1, false, false);
    return playingSound;
  }
  AudioStreamContainer* group = AudioController::GetGroup(_group);
  if (!group) return playingSound;

  if (!duplicates_allowed && audio_clips.front()) {
    if ((playingSound = group->GetPlaying(LineOf(*audio_clips.front())))) {
      for (const Action<>& call : complete_action) playingSound.OnComplete(call);
      for (const Action<>& call : stop_action) playingSound.OnStop(call);
      playingSound.Volume(_volume).Pitch(_pitch);
      return playingSound.Loops(playingSound.IsSequence() ? repeats : loop() ? -1 : 0);
    }
  }

  group->OnPrepareNewSound();
  AudioStream& stream = source ? group->BindStream(*source) : group->GetEmpty();
  const float quiet =
      _group == StreamGroup::VOICE && !loop() && intervals.empty() ? SpeechFirst::QuietLeft() : 0;
  if (quiet > 0) intervals = {quiet};
  const bool pauses = std::ranges::any_of(intervals, [](float pause) { return pause > 0; });
  const bool single = audio_clips.size() == 1 && repeats <= 1 && !pauses;
  stream.Play(*this, single);
  if (quiet > 0) intervals.clear();
  complete_action.clear();  // they belong to the stream now
  return playingSound = PlayingSound(stream);
}

PlayingSound AudioHandler::StartPhrase(Action<bool> animation_action) {
  if (!isSoundStarted()) {
    _group = StreamGroup::VOICE;
    const AudioStreamContainer* voices = AudioController::GetGroup(_group);
    if (voices && voices->IsMuted()) return nullptr;
    if (animation_action) {
      animation_action(true);
      OnStop({nullptr, [animation_action] { animation_action(false); }});
    }
  }
  return Playing();
}

float AudioHandler::CalculateFullLength() const {
  constexpr float kLeast = 0.1f;
  float length = kLeast, pause = 0;
  for (size_t i = 0; i < audio_clips.size(); ++i) {
    if (i < intervals.size()) pause += intervals[i];
    if (!audio_clips[i]) continue;
    // Each clip begins in a frame of its own.
    length +=
        Time::Delta() + std::exchange(pause, 0.0f) + audio_clips[i]->length() / std::abs(_pitch);
  }
  return length + pause;
}

}  // namespace JXT::Audio
