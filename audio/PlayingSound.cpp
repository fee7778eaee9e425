#include "audio/PlayingSound.h"

#include "audio/AudioController.h"
#include "audio/AudioStream.h"
#include "core/Runtime/Services/JXTDebug.h"
#include "core/Runtime/Services/NextFrameCall.h"

namespace JXT::Audio {

PlayingSound::PlayingSound(AudioStream& stream) : _stream(stream), _play(stream.play()) {}

AudioStream* PlayingSound::stream() const {
  AudioStream* stream = _stream.get();
  return stream && stream->playing() && stream->play() == _play ? stream : nullptr;
}

AudioStream* PlayingSound::Access() const {
  AudioStream* bound = stream();
  if (!bound && _play != 0) {
    JXTDebugExtensions::Log(JXTDebug::Audio,
                            "Can not access the stream because it is already completed!");
  }
  return bound;
}

Ref<AudioSource> PlayingSound::TryGetSource() const {
  const AudioStream* bound = Access();
  return bound && bound->HasPooledSource() ? bound->source() : nullptr;
}

template <class F>
PlayingSound PlayingSound::With(F&& act) const {
  if (AudioStream* stream = Access()) act(*stream);
  return *this;
}

// --- What it tells ---

bool PlayingSound::IsPaused() const {
  const auto* stream = Access();
  return stream && stream->paused();
}
bool PlayingSound::IsSequence() const { return stream() && stream()->IsSequence(); }
std::shared_ptr<AudioClip> PlayingSound::Clip() const {
  const auto* bound = stream();
  return bound && bound->source() ? bound->source()->clip() : nullptr;
}
float PlayingSound::Length() const { return stream() ? stream()->GetLength() : 0.1f; }
float PlayingSound::TimeLeft() const {
  const auto* stream = Access();
  return stream ? stream->GetTimeLeft() : 0.1f;
}
float PlayingSound::Time() const {
  const auto* stream = Access();
  return stream && stream->source() ? stream->source()->position() : 0;
}
float PlayingSound::Volume() const {
  const auto* stream = Access();
  return stream ? stream->volume() : 1;
}
float PlayingSound::Pitch() const {
  const auto* stream = Access();
  return stream ? stream->pitch() : 1;
}
bool PlayingSound::Mute() const {
  const auto* stream = Access();
  return stream && stream->mute();
}
bool PlayingSound::Loop() const { return Loops() < 0; }
int PlayingSound::Loops() const {
  const auto* stream = Access();
  return stream ? stream->Loops() : 0;
}
bool PlayingSound::IgnoreListenerPause() const {
  const auto* stream = Access();
  return stream && stream->source() && stream->source()->ignoresPause();
}

// --- What it is told ---

PlayingSound PlayingSound::Time(float seconds) const {
  return With([&](AudioStream& it) {
    if (it.source()) it.source()->SetPosition(seconds);
  });
}
PlayingSound PlayingSound::Volume(float volume) const {
  return With([&](AudioStream& it) { it.SetVolume(volume < 0 ? 1 : volume); });
}
PlayingSound PlayingSound::Pitch(float pitch) const {
  return With([&](AudioStream& it) { it.SetPitch(pitch); });
}
PlayingSound PlayingSound::Mute(bool mute) const {
  return With([&](AudioStream& it) { it.SetMute(mute); });
}
PlayingSound PlayingSound::Loops(int repetitions) const {
  return With([&](AudioStream& it) { it.SetLoops(repetitions); });
}
PlayingSound PlayingSound::Pause(bool paused) const {
  return With([&](AudioStream& it) { it.Pause(paused); });
}
PlayingSound PlayingSound::FadeVolume(float target, float duration, Action<> callback) const {
  return With([&](AudioStream& it) { it.SetSmoothVolume(duration, target, std::move(callback)); });
}

PlayingSound PlayingSound::Stop() const {
  if (stream()) stream()->Stop();
  return *this;
}
PlayingSound PlayingSound::Stop(float fade_duration) const {
  if (stream()) stream()->Stop(fade_duration);
  return *this;
}

PlayingSound PlayingSound::OnComplete(Action<> callback) const {
  if (!callback) return *this;
  if (AudioStream* stream = Access()) {
    stream->OnComplete.push_back(std::move(callback));
  } else {
    NextFrameCall::Add(std::move(callback));
  }
  return *this;
}
PlayingSound PlayingSound::OnStop(Action<> callback) const {
  if (!callback) return *this;
  if (AudioStream* stream = Access()) {
    stream->OnStop += std::move(callback);
  } else {
    NextFrameCall::Add(std::move(callback));
  }
  return *this;
}

void PlayingSound::Dispose() { *this = nullptr; }

Wait PlayingSound::AsWait() const {
  const auto ended = [sound = *this] {
    return !sound.IsPlaying() && AudioController::IsValidPlay();
  };
  return Until(ended);
}

}  // namespace JXT::Audio
