#pragma once

#include "engine/Clip.h"
#include "engine/Picture.h"

namespace engine {

// Told by an animator below it when a state that the data marks begins and ends.
struct IAnimatorState {
  virtual ~IAnimatorState() = default;
  virtual void OnStateBegan(const std::string& state) = 0;
  virtual void OnStateEnded(const std::string& state) = 0;
};

// A state machine over clips, from a file of Resources/Animations:
//
//   { "clips": "Patients",                       folder of the clips that are given by name alone
//     "parameters": { "Speed": 1.5 },            start values other than 0 and false
//     "states": { "Idle": { "clip": "Idle", "speed": 1, "marked": true,
//                           "to": { "Walk": { "when": ["Walking", "Speed > 1"], "blend": 0.2,
//                                             "atEnd": false } } } },
//     "any": { "Cough": { "when": ["Cough"] } },  from every state
//     "byName": true,                            each state is entered when the bool of its name is
//     on "start": "Idle" }
//
// Unknown names are logged once and ignored.
class Animator : public Component {
  SCENE(Animator, Component, _states, _speed, _realTime, SetTrigger, Enter)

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
  std::string _states;  // the file
  float _speed = 1;
  bool _realTime = false;
};

// Plays named clips on numbered tracks; a higher track lies over the lower ones. Its bones are the
// scene objects below it, so things can hang on them.
class Figure : public Component {
  SCENE(Figure, Component, _clips, _skins, _skin, _start, _speed)

 public:
  struct Play {
    std::string name;
    int track = 0;
    bool loop = false;
    Event<> OnStart, OnEnd, OnComplete;  // complete: once for every finished run
    float time = 0, length = 0;
  };
  // The answer stays valid after it has been replaced.
  std::shared_ptr<Play> Set(int track, const std::string& name, bool loop, float blend = 0.1f);
  std::shared_ptr<Play> Append(int track, const std::string& name, bool loop, float delay = 0);
  void Clear(int track);
  std::shared_ptr<Play> playing(int track) const;
  float LengthOf(const std::string& name) const;
  bool Has(const std::string& name) const;

  void SetSkin(const std::string& skin);
  const std::string& skin() const { return _skin; }
  void SetAttachment(const std::string& slot, std::shared_ptr<Picture> picture);  // none hides it
  float speed() const { return _speed; }
  void SetSpeed(float speed) { _speed = speed; }
  Ref<Transform> Bone(const std::string& name) const;

  // For all plays; the argument is the one concerned.
  Event<std::shared_ptr<Play>> OnStart, OnEnd, OnComplete;
  Event<std::string> OnCall;  // the clips' calls, by name

 private:
  std::string _clips;  // folder of the clips
  // For each skin, the pictures of the objects below this one.
  std::map<std::string, std::map<std::string, std::string>> _skins;
  std::string _skin;
  std::string _start;  // a looping clip on track 0
  float _speed = 1;
};

}  // namespace engine
