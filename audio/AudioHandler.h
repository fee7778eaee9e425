#pragma once

#include "audio/PlayingSound.h"

namespace JXT {

enum class StreamGroup { FX, VOICE, MUSIC };

namespace Audio {

// A sound that is to be played: one clip, or several after one another with pauses. It is told how,
// and then started; each start plays it anew.
//
//   AudioController::Play({"One", "||0.5", "Two"}).Group(StreamGroup::VOICE).Loops(2).Start();
//
// What can't be played is logged, and nobody waits for it in vain: its OnStop comes all the same.
class AudioHandler {
 public:
  using Clip = std::shared_ptr<AudioClip>;

  AudioHandler() = default;
  // The pause before each clip, and perhaps one after the last.
  explicit AudioHandler(std::vector<Clip> clips, std::vector<float> intervals = {});

  // --- Before the start ---

  AudioHandler& Group(StreamGroup group);
  AudioHandler& LikeVoice() { return Group(StreamGroup::VOICE); }
  AudioHandler& LikeMusic() { return Group(StreamGroup::MUSIC); }
  AudioHandler& AllowDuplicate(bool allow);  // if not, one that plays already is gone on with
  AudioHandler& IgnorePause(bool ignore);
  AudioHandler& Intervals(std::vector<float> intervals);
  AudioHandler& AddIntervals(const std::vector<float>& intervals);  // longer pauses
  AudioHandler& StartTime(float seconds);                           // of a single clip
  AudioHandler& DisableManagedStopCall();  // a single clip counts as playing until it is stopped

  // --- At any time ---

  AudioHandler& Volume(float volume);  // a negative one means 1
  AudioHandler& Pitch(float pitch);
  AudioHandler& Loop(bool loop);
  AudioHandler& Loops(int repetitions);  // negative: endless
  AudioHandler& OnComplete(Action<> callback);
  AudioHandler& OnStop(Action<> callback);

  // --- Starting ---

  PlayingSound Start() { return InternalStart(nullptr); }
  PlayingSound Start(AudioSource& source) { return InternalStart(source); }
  PlayingSound Playing() { return isSoundStarted() ? playingSound : Start(); }
  // A voice line for a figure that moves its mouth: called with true now, and once with false
  // however the line ends. None while the voices are muted.
  PlayingSound StartPhrase(Action<bool> animation_action);

  bool isSoundStarted() const { return playingSound.IsPlaying(); }
  float CalculateFullLength() const;  // one pass with its pauses; 0.1 for nothing
  float volume() const { return _volume; }
  float pitch() const { return _pitch; }
  bool loop() const { return repeats < 0; }
  StreamGroup group() const { return _group; }
  const std::vector<Clip>& clips() const { return audio_clips; }

 private:
  friend class AudioStream;

  PlayingSound InternalStart(Ref<AudioSource> source);
  bool BeforeStart(const char* setting) const;  // else it is logged

  std::vector<Clip> audio_clips;
  std::vector<float> intervals;
  StreamGroup _group = StreamGroup::FX;
  float _volume = 1, _pitch = 1, start_time = 0;
  int repeats = 0;  // negative: endless
  bool duplicates_allowed = true, ignore_pause = false, managed_call_stop = true;
  std::vector<Action<>> complete_action, stop_action;
  PlayingSound playingSound;
};

}  // namespace Audio

using Audio::AudioHandler;

}  // namespace JXT

using JXT::AudioHandler;
using JXT::StreamGroup;
