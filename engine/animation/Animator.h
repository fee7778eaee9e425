#pragma once

#include "engine/animation/Clip.h"
#include "engine/animation/Pose.h"
#include "engine/drawing/Picture.h"

namespace engine {

// Told by an animator beside or below it when a state that the data marks begins and ends.
struct IAnimatorState {
  virtual ~IAnimatorState() = default;
  virtual void OnStateBegan(const std::string& state) = 0;
  virtual void OnStateEnded(const std::string& state) = 0;
};

// A state machine over clips, from a file <name>.animator.json of Resources/Animations:
//
//   { "clips": "Patients",                       folder of the clips that are given by name alone
//     "parameters": { "Speed": 1.5 },            start values other than 0 and false
//     "states": { "Idle": { "clip": "Idle", "speed": 1, "marked": true,
//                           "to": { "Walk": { "when": ["Walking", "Speed > 1"], "blend": 0.2,
//                                             "atEnd": false } } } },
//     "any": { "Cough": { "when": ["Cough"] } },  from every state
//     "byName": true,                  each state is entered when the bool of its name is on
//     "blend": 0.15,                   seconds that a change takes where it doesn't say otherwise
//     "start": "Idle" }
//
// A state without a clip's name plays the clip of its own name. All conditions of a change must
// hold; "!Walking" holds while it is off, numbers compare by > >= < <= == and !=. A change without
// conditions comes at the end of the clip, and one with "atEnd" waits for it. "any" is looked at
// first, and of several that hold the first one counts. A trigger stays set until a change has used
// it; it can also begin the state anew that plays already.
//
// By name, the bool that was switched on last counts; when the state's own bool is switched off and
// no other is on, the start follows. A trigger of a state's name enters it too.
//
// A state's "offset" names a number: the share by which its looping clip runs ahead.
//
// Switching its object off and on again begins anew; the parameters stay. Unknown names are logged
// once and ignored.
class Animator : public Component {
  SCENE(Animator, Component, _states, _speed, _realTime, _pose, SetTrigger, Enter)

 public:
  void SetBool(const std::string& name, bool value);
  void SetInt(const std::string& name, int value);
  void SetFloat(const std::string& name, float value);
  void SetTrigger(const std::string& name);
  void ResetTrigger(const std::string& name);
  bool GetBool(const std::string& name) const;
  int GetInt(const std::string& name) const;
  float GetFloat(const std::string& name) const;

  // From any point of it, 0..1.
  void Play(const std::string& state, float from = 0);
  void Enter(const std::string& state) { Play(state); }  // for scene data
  const std::string& state() const;
  float share() const;  // of the state's clip, above 1 once it has looped

  // During a transition those of the state that is being entered; may be empty.
  std::vector<std::shared_ptr<const Clip>> playing() const;

  float speed() const { return _speed; }  // 0 freezes it
  void SetSpeed(float speed) { _speed = speed; }
  void SetRealTime(bool realTime) { _realTime = realTime; }

  // A call at a time of one of its clips, for this animator alone; the same one twice is one.
  void AddCall(const std::string& clip, Clip::Call call);
  std::vector<std::string> clipNames() const;

 private:
  void OnEnabled() override;
  void OnAnimate() override;
  void OnDisabled() override;
  class AnimatorRun& Run() const;

  std::string _states;  // the file
  float _speed = 1;
  bool _realTime = false;
  Pose _pose;
  mutable std::shared_ptr<class AnimatorRun> _run;
};

// Plays named clips on numbered tracks; a higher track lies over the lower ones. Its bones are the
// scene objects below it, so things can hang on them.
class Figure : public Component {
  SCENE(Figure, Component, _clips, _skins, _skin, _start, _speed, _pose, _unskinned)

 public:
  struct Play {
    std::string name;
    int track = 0;
    bool loop = false;
    // Begun; given way to another, or cleared; and once for every finished run. One that doesn't
    // loop stays as it has ended.
    Event<> OnStart, OnEnd, OnComplete;
    float time = 0, length = 0;  // since it began; of one run
  };
  // The answer stays valid after it has been replaced. It starts with the next frame's animation.
  std::shared_ptr<Play> Set(int track, const std::string& name, bool loop, float blend = 0.1f);
  // Follows once the last one on the track has finished its run, `delay` seconds later.
  std::shared_ptr<Play> Append(int track, const std::string& name, bool loop, float delay = 0);
  void Clear(int track, float blend = 0.1f);
  std::shared_ptr<Play> playing(int track) const;  // none on an empty track
  bool Has(const std::string& name) const;

  void SetSkin(const std::string& skin);
  const std::string& skin() const { return _skin; }
  void SetAttachment(const std::string& slot, std::shared_ptr<Picture> picture);  // none hides it
  float speed() const { return _speed; }
  void SetSpeed(float speed) { _speed = speed; }
  Ref<Transform> Bone(const std::string& name) const;

  // For all plays; the argument is the one concerned.
  Event<std::shared_ptr<Play>> OnStart, OnEnd, OnComplete;
  Event<std::string> OnCall;  // the clips' calls, by name; functions of that name run too

 private:
  void OnCreated() override;
  void OnAnimate() override;

  struct Track;
  Track& TrackAt(int number);
  std::string PathOf(const std::string& name) const;
  std::shared_ptr<Play> Make(int track, const std::string& name, bool loop) const;
  void Begin(Track& track, std::shared_ptr<Play> play, float blend);
  void Step(Track& track, float passed);
  void ShowSkin();

  std::string _clips;  // folder of the clips
  // For each skin, the pictures of the objects below this one.
  std::map<std::string, std::map<std::string, std::string>> _skins;
  std::string _skin;
  std::string _start;  // a looping clip on track 0
  float _speed = 1;
  Pose _pose;
  std::map<std::string, std::shared_ptr<Picture>> _unskinned;  // what the skins have replaced
  std::vector<std::shared_ptr<Track>> _tracks;                 // by number
  std::vector<Pose::Layer> _layers;
  bool _moves = true;  // also while time stands still
};

}  // namespace engine
