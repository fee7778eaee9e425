#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace engine {

class SoundBuffer;
class SoundVoice;

// A recorded sound, an ogg or wav file with one or two channels. Its length is known without a
// device; it is decoded when it is first played, a long one piece by piece. One that can't be read
// has no length and does not play, with an error in the log.
class AudioClip {
 public:
  // By its path below Resources; the same path gives the same clip as long as somebody holds it.
  static std::shared_ptr<AudioClip> Load(std::string_view path);
  // All clips of a folder below Resources, and of the folders in it.
  static std::vector<std::shared_ptr<AudioClip>> LoadAll(std::string_view folder);
  // From a file anywhere: content packs.
  static std::shared_ptr<AudioClip> FromFile(const std::string& file, std::string name);
  static std::shared_ptr<AudioClip> FromMemory(std::string content, std::string name);

  const std::string& name() const;  // the file's, without its ending
  float length() const;             // seconds
  int64_t samples() const;
  int frequency() const;
  // What plays it stops, and from then on it is silent: its pack has been unloaded.
  void Unload();
  bool unloaded() const;

  // For the sound device: none while it is still being decoded.
  std::shared_ptr<SoundVoice> VoiceFrom(double seconds);
  // Decodes it before it is heard, unless it is long.
  std::shared_ptr<SoundBuffer> Buffer();

 private:
  // With the file's name or its content.
  static std::shared_ptr<AudioClip> Open(std::string file, std::string content, std::string name);

  std::shared_ptr<struct SoundData> _data;
};

// Plays one clip. After a natural end it is stopped and its position is 0; a source that is held by
// its own pause or the listener's keeps its position and, under the listener's, still counts as
// playing. Its clock runs in real time, whatever the game's time scale is. Switching it off stops
// it.
class AudioSource : public Component {
  SCENE(AudioSource, Component, _clip, _volume, _pitch, _loop, _playOnStart, _ignoresPause, Play,
        Stop)

 public:
  void Play();  // from its position; if it plays already, from the beginning
  void Stop();
  void Pause();
  void Resume();
  bool playing() const { return _state == State::Playing; }
  Wait AsWait() const;  // co_yield *source: until it no longer plays

  const std::shared_ptr<AudioClip>& clip() const { return _clip; }
  void SetClip(std::shared_ptr<AudioClip> clip);  // another one stops it
  float volume() const { return _volume; }
  void SetVolume(float volume) { _volume = volume; }
  bool muted() const { return _muted; }
  void SetMuted(bool muted) { _muted = muted; }
  float pitch() const { return _pitch; }
  void SetPitch(float pitch) { _pitch = pitch; }  // its speed too; at 0 it stands still
  bool loop() const { return _loop; }
  void SetLoop(bool loop) { _loop = loop; }
  float position() const { return static_cast<float>(_position); }  // seconds of the clip
  void SetPosition(float seconds);
  void SetPlayOnStart(bool plays) { _playOnStart = plays; }  // each time it is switched on
  bool ignoresPause() const { return _ignoresPause; }
  void SetIgnoresPause(bool ignores) { _ignoresPause = ignores; }

  static void StepAll();  // the frame alone calls this

 private:
  enum class State { Stopped, Playing, Paused };

  void OnEnabled() override;
  void OnDisabled() override { Stop(); }
  void Step(double seconds);

  std::shared_ptr<AudioClip> _clip;
  float _volume = 1, _pitch = 1;
  bool _muted = false, _loop = false, _playOnStart = false, _ignoresPause = false;
  State _state = State::Stopped;
  double _position = 0;
  int64_t _since = 0;                  // the frame in which it began
  std::shared_ptr<SoundVoice> _voice;  // none while nothing is to be heard
};

namespace Listener {
float Volume();  // 0..1, over everything
void SetVolume(float volume);
bool Paused();
void SetPaused(bool paused);
}  // namespace Listener

}  // namespace engine
