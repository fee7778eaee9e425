#pragma once

namespace JXT::Audio {

class AudioStream;

// A sound that was started, as its caller keeps it. It equals nullptr as soon as the sound has
// ended; what is asked of it then gives a harmless answer and what it is told is passed over.
//
//   _breathing = AudioController::PlaySound("breath").Loops(-1);
//   co_yield AudioController::PlayVoice("Come in");
class PlayingSound {
 public:
  PlayingSound() = default;
  PlayingSound(std::nullptr_t) {}
  explicit PlayingSound(AudioStream& stream);  // as it plays now

  static const PlayingSound Empty;

  // Equal when both have ended or both hold the same stream.
  bool operator==(const PlayingSound& other) const { return stream() == other.stream(); }
  bool operator==(std::nullptr_t) const { return !stream(); }
  explicit operator bool() const { return stream(); }

  bool IsPlaying() const { return stream(); }
  bool IsPaused() const;
  bool IsSequence() const;
  std::shared_ptr<AudioClip> Clip() const;  // the present one of a queue
  float Length() const;                     // seconds; 0.1 of one that has ended
  float TimeLeft() const;
  float Time() const;  // position in the clip
  float Volume() const;
  float Pitch() const;
  bool Mute() const;
  bool Loop() const;
  int Loops() const;  // passes that are left of a queue; -1: endless
  bool IgnoreListenerPause() const;
  Ref<AudioSource> TryGetSource() const;  // none unless it is one of its group's own

  PlayingSound Time(float seconds) const;
  PlayingSound Volume(float volume) const;  // its own, 0 to 1; a negative one means 1
  PlayingSound Pitch(float pitch) const;
  PlayingSound Mute(bool mute) const;
  PlayingSound Loop(bool loop) const { return Loops(loop ? -1 : 0); }
  PlayingSound Loops(int repetitions) const;  // a single sound takes only -1, 0 and 1
  PlayingSound Pause(bool paused) const;
  PlayingSound FadeVolume(float target, float duration, Action<> callback = nullptr) const;

  PlayingSound Stop() const;
  PlayingSound Stop(float fade_duration) const;
  PlayingSound OnComplete(Action<> callback) const;  // it ended by itself; after the stop calls
  PlayingSound OnStop(Action<> callback) const;      // it ended in any way
  void Dispose();                                    // lets go of it; the sound plays on

  // Until it has ended. One that a scene change has refused or stopped is waited for until sounds
  // may play again.
  Wait AsWait() const;

 private:
  AudioStream* stream() const;  // none once the sound has ended
  AudioStream* Access() const;  // the same, with a line in the log
  template <class F>
  PlayingSound With(F&& act) const;

  Ref<AudioStream> _stream;
  int64_t _play = 0;  // which one of the stream
};

inline const PlayingSound PlayingSound::Empty;

}  // namespace JXT::Audio

namespace JXT {
using Audio::PlayingSound;
}
using JXT::PlayingSound;
