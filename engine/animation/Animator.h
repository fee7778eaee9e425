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

  // Lies over whatever plays, and shows that second of itself; none takes it away.
  void Overlay(std::shared_ptr<const Clip> clip, float second = 0);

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

}  // namespace engine
