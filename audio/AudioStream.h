#pragma once

#include "audio/AudioStreamContainer.h"

namespace JXT::Audio {

// Drives one source for one play at a time: a clip, or a queue of clips with pauses and repeats.
// It goes on through scene changes.
class AudioStream : public Object, public std::enable_shared_from_this<AudioStream> {
 public:
  AudioStream(AudioSource& source, AudioStreamContainer& container);

  void Play(const AudioHandler& request, bool firstOnly);
  void Stop();
  void Stop(float fade_duration);  // no longer than the sound itself takes
  void Pause(bool pause);
  void SetVolume(float volume);
  void SetSmoothVolume(float duration, float target, Action<> callback = nullptr);
  void SetPitch(float pitch);
  void SetMute(bool mute);
  void SetLoops(int repetitions);
  void TuneSource();  // to its own and the group's volume, mute and pitch

  bool playing() const { return _playing; }
  int64_t play() const { return _play; }  // grows with each
  bool paused() const { return _paused; }
  bool IsSequence() const { return _sequence.has_value(); }
  int Loops() const;
  float volume() const { return volume_self; }
  float pitch() const { return pitch_self; }
  bool mute() const { return mute_self; }
  float GetLength() const;
  float GetTimeLeft() const;
  bool IsPlayingClip(std::string_view clip_name, bool searchInWholeSequence) const;
  std::string GetClipName() const;
  const Ref<AudioSource>& source() const { return src; }
  bool HasPooledSource() const { return src && container.Owns(*src); }

  std::vector<Action<>> OnComplete;
  SafeEvent<> OnStop;

 private:
  struct Sequence {
    std::vector<std::shared_ptr<AudioClip>> clips;
    std::vector<float> intervals;  // before each clip, and perhaps one after the last
    float length;
    int repeats;  // passes that are left; negative: endless
  };

  void PlayClip(std::shared_ptr<AudioClip> clip, float from = 0);
  void StartSoundStopMonitor();
  void CompleteStream();
  bool HasEnded();  // the source has nothing more to play
  Routine StopMonitor();
  Routine PlaySequence();
  Routine FadeVolume(float target, float duration, Action<> callback);
  void LogClip(std::string_view what, bool error = false) const;

  Ref<AudioSource> src;
  AudioStreamContainer& container;
  bool _playing = false, _paused = false, mute_self = false;
  float volume_self = 1, pitch_self = 1;
  int64_t _play = 0;
  std::optional<Sequence> _sequence;
  RoutineHandle _progress;  // of the queue, or the watch for the clip's end
  RoutineHandle _fade;
};

}  // namespace JXT::Audio
