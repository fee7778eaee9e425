#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/SceneObject.h"

namespace engine {

// A recorded sound. Its length is known without a device; it is decoded when it is first played.
class AudioClip {
 public:
  // By its path below Resources; the same path gives the same clip as long as somebody holds it.
  static std::shared_ptr<AudioClip> Load(std::string_view path);
  // All clips of a folder below Resources.
  static std::vector<std::shared_ptr<AudioClip>> LoadAll(std::string_view folder);
  // From a file anywhere: content packs.
  static std::shared_ptr<AudioClip> FromFile(const std::string& file, std::string name);
  static std::shared_ptr<AudioClip> FromMemory(std::string content, std::string name);

  const std::string& name() const { return _name; }
  float length() const;  // seconds
  int64_t samples() const;
  int frequency() const;
  // What plays it stops, and from then on it is silent: its pack has been unloaded.
  void Unload();
  bool unloaded() const;

 private:
  std::string _name;
  std::shared_ptr<struct SoundData> _data;
};

// Plays one clip. After a natural end it is stopped and its position is 0; a source that is held by
// its own pause or the listener's keeps its position and, under the listener's, still counts as
// playing.
class AudioSource : public Component {
  SCENE(AudioSource, Component, _clip, _volume, _pitch, _loop, _playOnStart, _ignoresPause, Play,
        Stop)

 public:
  void Play();
  void Stop();
  void Pause();
  void Resume();
  bool playing() const;

  const std::shared_ptr<AudioClip>& clip() const { return _clip; }
  void SetClip(std::shared_ptr<AudioClip> clip);
  float volume() const { return _volume; }
  void SetVolume(float volume);
  bool muted() const { return _muted; }
  void SetMuted(bool muted);
  float pitch() const { return _pitch; }
  void SetPitch(float pitch);
  bool loop() const { return _loop; }
  void SetLoop(bool loop);
  float position() const;  // seconds of the clip
  void SetPosition(float seconds);
  bool ignoresPause() const { return _ignoresPause; }
  void SetIgnoresPause(bool ignores) { _ignoresPause = ignores; }

 private:
  std::shared_ptr<AudioClip> _clip;
  float _volume = 1, _pitch = 1;
  bool _muted = false, _loop = false, _playOnStart = false, _ignoresPause = false;
};

namespace Listener {
float Volume();  // 0..1, over everything
void SetVolume(float volume);
bool Paused();
void SetPaused(bool paused);
}  // namespace Listener

}  // namespace engine
