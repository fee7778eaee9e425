#pragma once

#include "engine/scene/SceneObject.h"

namespace engine {

class Timeline;

// How a clip of a timeline stands in a frame.
struct TimelineMoment {
  float time;    // in its content: what is skipped at the start and the speed are counted
  float weight;  // its share of the blend, 0 to 1
  bool playing;  // false while the timeline is only being moved through
};

// Told how the playing of one clip goes on.
struct ClipPlayer {
  virtual ~ClipPlayer() = default;
  virtual void OnBegan(const TimelineMoment&) {}
  virtual void OnBeforeFrame(const TimelineMoment&) {}  // from the frame in which it begins on
  // At its end, at a jump, and when the timeline is paused or stopped.
  virtual void OnStopped(const TimelineMoment&) {}
};

// Something with a place on a track. What it plays is for its class to say; seconds throughout.
class TimelineClip : public Component {
  SCENE(TimelineClip, Component, _start, _length, _skipped, _speed, _blendIn, _blendOut)

 public:
  static constexpr float kUsualLength = 5;

  float start() const { return _start; }
  float length() const;  // on the track; as long as its content by default
  float end() const { return _start + length(); }
  float skipped() const { return _skipped; }  // of its content's beginning
  float speed() const { return _speed; }

  virtual float ContentLength() const { return kUsualLength; }
  // What plays it, asked each time the timeline sets out; it belongs to the clip. None: nothing.
  virtual ClipPlayer* CreatePlayable(const Timeline&) { return nullptr; }

 private:
  friend class Timeline;
  float _start = 0;
  std::optional<float> _length;
  float _skipped = 0;
  float _speed = 1;
  float _blendIn = 0, _blendOut = 0;  // where clips of a track overlap, they blend over all of it
};

// The clips beside it on its object. One that is switched off plays nothing.
class TimelineTrack : public Component {
  SCENE(TimelineTrack, Component)

 public:
  std::vector<Ref<TimelineClip>> clips() const { return object().GetAll<TimelineClip>(); }
};

// Plays the tracks on its own object and below it:
//
//   { "name": "Greeting", "Timeline": { "playAtOnce": true }, "children": [
//     { "name": "Voices", "AudioPlayTrack": {},
//       "AudioPlayName": [{ "clipName": "Hello" }, { "start": 2, "clipName": "Come in" }] }] }
class Timeline : public Component {
  SCENE(Timeline, Component, _playAtOnce, _loop, _realTime, _speed, OnEnded, Play, Pause, Stop)

 public:
  void Play();   // from where it stands, from the start once it has ended
  void Pause();  // its clips stop, and begin again with the next Play
  void Stop();   // back to the start
  // While it plays, a jump; else it is moved through: its clips are told, but not to play.
  void GoTo(float seconds);

  bool playing() const { return _playing; }
  float time() const { return static_cast<float>(_time); }
  float length() const;  // up to the end of its last clip
  bool realTime() const { return _realTime; }
  void SetRealTime(bool realTime) { _realTime = realTime; }
  void SetSpeed(float speed) { _speed = speed; }
  Wait AsWait() const;

  Event<> OnEnded;

 private:
  struct Placed {
    Ref<TimelineClip> clip;
    ClipPlayer* player;  // the clip's own
    float start, end, blendIn, blendOut;
    bool begun = false;
  };

  void OnStarted() override;
  void OnAnimate() override;
  void OnDisabled() override { Pause(); }
  void Prepare();
  void ShowClips();
  void StopClips();
  void Tell(Placed& placed, void (ClipPlayer::*what)(const TimelineMoment&));

  bool _playAtOnce = false;
  bool _loop = false;
  bool _realTime = false;
  float _speed = 1;

  bool _playing = false;
  bool _stands = true;  // the next frame shows where it stands
  double _time = 0;
  std::vector<Placed> _clips;  // since it set out
};

}  // namespace engine
