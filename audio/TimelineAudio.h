#pragma once

#include "audio/AudioHandler.h"
#include "engine/animation/Timeline.h"

// Sounds on a timeline: they play in their group, with its volume and mute, and are silent while a
// scene change holds all sounds back.
namespace JXT::Timeline {

// No room uses it yet.
class AudioPlayTrack : public engine::TimelineTrack {
  SCENE(AudioPlayTrack, TimelineTrack, group, allowDuplicate)

 public:
  StreamGroup group = StreamGroup::FX;
  bool allowDuplicate = true;

 private:
  void OnCreated() override;
};

// A sound with its place on the track, as long as the sound itself unless a length is written.
// Where the clip blends, it grows louder or fades. No room uses it yet.
class AudioPlayAsset : public engine::TimelineClip, private engine::ClipPlayer {
  SCENE(AudioPlayAsset, TimelineClip, volume, loop)

 public:
  float ContentLength() const override { return total_duration.value_or(kUsualLength); }
  engine::ClipPlayer* CreatePlayable(const engine::Timeline& timeline) override;

 protected:
  virtual std::shared_ptr<AudioClip> FindClip() = 0;
  // How much faster than recorded it is played to fit; that takes the place of its speed.
  virtual std::optional<float> Stretch(const AudioClip&) { return std::nullopt; }

 private:
  void OnBegan(const engine::TimelineMoment& at) override;
  void OnBeforeFrame(const engine::TimelineMoment& at) override;
  void OnStopped(const engine::TimelineMoment&) override;

  float volume = 1;
  bool loop = false;
  std::optional<float> total_duration;  // seconds, once the sound is known
  AudioHandler stream;
  PlayingSound playing;
};

// No room uses it yet.
class AudioPlayClip : public AudioPlayAsset {
  SCENE(AudioPlayClip, AudioPlayAsset, clip)

 private:
  std::shared_ptr<AudioClip> FindClip() override { return clip; }

  std::shared_ptr<AudioClip> clip;
};

// By name, as all sounds of the game. A scene is timed for the voices of one language; a line of
// another one may be spoken a little faster or slower to fit. No room uses it yet.
class AudioPlayName : public AudioPlayAsset {
  SCENE(AudioPlayName, AudioPlayAsset, clipName, standard_duration, allow_stretching)

 private:
  std::shared_ptr<AudioClip> FindClip() override;
  std::optional<float> Stretch(const AudioClip& clip) override;

  std::string clipName;
  float standard_duration = 0;  // seconds in that language; learnt where it is played
  bool allow_stretching = false;
};

}  // namespace JXT::Timeline
