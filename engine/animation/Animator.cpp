#include "engine/animation/Animator.h"

#include <set>

#include "engine/animation/ReadAnimation.h"
#include "engine/base/Time.h"
#include "engine/base/Trace.h"

namespace engine {
namespace {

constexpr float kBlend = 0.15f;
constexpr double kRounding = 1e-5;  // seconds by which a sum of frames may miss a moment
constexpr int kMostRuns = 100;      // of a looping clip in one frame

void LogOnce(const std::string& text) {
  static std::set<std::string> told;
  if (told.insert(text).second) LogError(text);
}

// "Walking", "!Walking" or "Speed > 1".
struct Condition {
  std::string name;
  enum class Is { On, Off, More, AtLeast, Less, AtMost, Equal, Other } is = Is::On;
  float than = 0;

  static std::optional<Condition> Parse(const std::string& text) {
    std::istringstream words(text);
    Condition read;
    std::string sign;
    if (!(words >> read.name)) return std::nullopt;
    if (!(words >> sign)) {
      if (read.name[0] == '!') {
        read.name.erase(0, 1);
        read.is = Is::Off;
      }
      return read;
    }
    static const std::map<std::string, Is> signs{{">", Is::More},   {">=", Is::AtLeast},
                                                 {"<", Is::Less},   {"<=", Is::AtMost},
                                                 {"==", Is::Equal}, {"!=", Is::Other}};
    const auto at = signs.find(sign);
    if (at == signs.end() || !(words >> read.than)) return std::nullopt;
    read.is = at->second;
    return read;
  }

  bool Holds(float value) const {
    switch (is) {
      case Is::On:
        return value != 0;
      case Is::Off:
        return value == 0;
      case Is::More:
        return value > than;
      case Is::AtLeast:
        return value >= than;
      case Is::Less:
        return value < than;
      case Is::AtMost:
        return value <= than;
      case Is::Equal:
        return value == than;
      case Is::Other:
        return value != than;
    }
    return false;
  }
};

struct Change {
  int to;
  std::vector<Condition> when;
  float blend;
  bool atEnd;
};

struct State {
  std::string name;
  std::shared_ptr<const Clip> clip;
  float speed = 1;
  bool marked = false;
  std::string offset;  // names the number by which share a looping clip is shown ahead
  std::vector<Change> to;
};

// What a file of states says; all animators of that file share it.
class States {
 public:
  std::vector<State> states;
  std::vector<Change> any;
  std::map<std::string, float> parameters;
  bool byName = false;
  float blend = kBlend;
  int start = 0;

  static std::shared_ptr<const States> Load(const std::string& path) {
    static std::map<std::string, std::shared_ptr<const States>> known;
    auto& states = known[path];
    if (!states) {
      auto read = std::make_shared<States>();
      const std::string file = path + (path.ends_with(".animator") ? "" : ".animator");
      read->_file = "Animations/" + file;
      if (const auto json = ReadAnimation(file); json && json->is_object()) {
        Guarded(nullptr, read->_file.c_str(), [&] { read->Read(*json); });
      } else if (!path.empty()) {
        LogError("There is no animator ", read->_file);
      }
      states = std::move(read);
    }
    return states;
  }

  int Find(std::string_view name) const {
    for (size_t i = 0; i < states.size(); ++i) {
      if (states[i].name == name) return static_cast<int>(i);
    }
    return -1;
  }

 private:
  void Read(const Json& json) {
    const std::string folder = json.value("clips", "");
    byName = json.value("byName", false);
    blend = json.value("blend", kBlend);
    const Json none = Json::object();
    const Json& all = json.contains("states") ? json["states"] : none;
    for (const auto& each : all.items()) {
      const std::string& name = each.key();
      const Json& own = each.value();
      State& state = states.emplace_back();
      state.name = name;
      state.clip = Clip::Empty(name);
      if (byName) parameters[name] = 0;
      InState(name, [&] { ReadState(own, folder, state); });
    }
    size_t at = 0;
    for (const auto& each : all.items()) {
      const Json& own = each.value();
      State& state = states[at++];
      if (own.contains("to")) InState(each.key(), [&] { state.to = ReadChanges(own["to"]); });
    }
    if (json.contains("any")) any = ReadChanges(json["any"]);
    if (json.contains("parameters")) {
      for (auto& [name, value] : json["parameters"].items()) {
        parameters[name] = value.is_boolean() ? value.get<bool>() : value.get<float>();
      }
    }
    if (const std::string first = json.value("start", ""); !first.empty()) {
      start = std::max(0, FindState(first));
    }
  }

  // What is wrong in one state costs only that one.
  void InState(const std::string& name, auto&& read) const {
    Guarded(nullptr, Join(_file, ", state ", name).c_str(), read);
  }

  void ReadState(const Json& json, const std::string& folder, State& state) {
    state.speed = json.value("speed", 1.0f);
    state.marked = json.value("marked", false);
    state.offset = json.value("offset", "");
    if (!state.offset.empty()) parameters.emplace(state.offset, 0);
    std::string clip = json.value("clip", state.name);
    if (!folder.empty() && clip.find('/') == std::string::npos) clip = folder + "/" + clip;
    state.clip = Clip::LoadOrEmpty(clip);
  }

  std::vector<Change> ReadChanges(const Json& json) {
    std::vector<Change> changes;
    for (auto& [name, own] : json.items()) {
      Change change{FindState(name), {}, own.value("blend", blend), own.value("atEnd", false)};
      if (own.contains("when")) {
        for (const Json& one : own["when"]) {
          if (auto condition = Condition::Parse(one.get<std::string>())) {
            parameters.emplace(condition->name, 0);
            change.when.push_back(std::move(*condition));
          } else {
            LogError(_file, ": not a condition: ", one.dump());
          }
        }
      }
      change.atEnd |= change.when.empty();
      if (change.to >= 0) changes.push_back(std::move(change));
    }
    return changes;
  }

  int FindState(const std::string& name) const {
    const int state = Find(name);
    if (state < 0) LogError(_file, ": there is no state ", name);
    return state;
  }

  std::string _file;
};

}  // namespace

// Where an animator stands in its states.
class AnimatorRun {
 public:
  AnimatorRun(Animator& animator, Pose& pose, const std::string& file)
      : file(file), _animator(animator), _pose(pose), _states(States::Load(file)) {
    for (const auto& [name, value] : _states->parameters) _parameters[name].value = value;
  }

  const std::string file;
  bool fresh = true;  // begins anew when it is switched on

  struct Parameter {
    float value = 0;
    bool trigger = false;
    int order = 0;  // when it was switched on, among the others
  };

  Parameter* Find(const std::string& name) {
    auto at = _parameters.find(name);
    if (at != _parameters.end()) return &at->second;
    LogOnce(_animator.Describe() + " has no parameter " + name);
    return nullptr;
  }

  void Set(const std::string& name, float value, bool trigger = false) {
    Parameter* parameter = Find(name);
    if (!parameter || (parameter->value == value && parameter->trigger == trigger)) return;
    if (value != 0) parameter->order = ++_order;
    parameter->value = value;
    parameter->trigger = trigger;
    if (!_changed) _changedIn = Time::Frame();
    _changed = true;
    if (_states->byName && _states->Find(name) >= 0) {
      _namesChanged = true;
      if (value == 0 && _state >= 0 && state().name == name) _left = true;
    }
  }

  bool started() const { return _state >= 0; }
  const State& state() const { return _states->states[static_cast<size_t>(_state)]; }
  const States& states() const { return *_states; }
  double time() const { return _time; }

  void Start() {
    fresh = false;
    _state = -1;
    if (_states->states.empty()) return;
    const int named = Named();
    _unseen = true;
    Enter(named >= 0 ? named : _states->start, 0);
    _namesChanged = _left = false;
  }

  void Play(const std::string& name, float from) {
    const int state = _states->Find(name);
    if (state < 0) return LogOnce(_animator.Describe() + " has no state " + name);
    fresh = false;
    _namesChanged = _left = false;
    Enter(state, from > 0 ? 0 : _states->blend, from);
  }

  // What was set in an earlier frame counts, even if the animators have not moved since.
  void Settle() {
    if (_changed && _changedIn < Time::Frame() && started() && _animator.live()) Decide();
  }

  void Step(float passed) {
    if (!started()) return;
    if (passed != 0) {
      const Clip& clip = *state().clip;
      const double before = _time;
      _time += passed * state().speed;
      if (clip.loops()) {
        auto runs = [&](double time) { return std::floor((time + kRounding) / clip.length()); };
        _ended = runs(_time) != runs(before);
        _changed |= _ended;
      } else {
        const double end = clip.length();
        _time = _time > end - kRounding ? end : std::max(0.0, _time);
        _ended = _time == end;
        _changed |= _ended && before < end;
      }
      CallBetween(_calledTo, _time + kRounding);
    }
    if (_changed) Decide();
    if (_moves || _time != _shownTime) Show(std::abs(passed));
  }

  void Overlay(std::shared_ptr<const Clip> clip, float second) {
    Pose::Bound* const over = clip ? &_pose.Bind(_animator.object(), std::move(clip)) : nullptr;
    _moves |= over != _over.clip || second != _over.time;
    _over = {over, second};
  }

  void AddCall(const std::string& name, Clip::Call call) {
    const Clip* clip = nullptr;
    for (const State& state : _states->states) {
      if (state.clip->name() == name) clip = state.clip.get();
    }
    if (!clip) return LogOnce(_animator.Describe() + " has no clip " + name);
    if (call.time < 0 || call.time > clip->length()) {
      return LogError("A call of ", call.function, " lies outside the clip ", name);
    }
    auto& added = _added[clip];
    const auto& own = clip->calls();
    if (std::find(own.begin(), own.end(), call) != own.end()) return;
    if (std::find(added.begin(), added.end(), call) == added.end())
      added.push_back(std::move(call));
  }

 private:
  // The state whose bool was switched on last; a trigger counts once.
  int Named(bool* anew = nullptr) {
    if (!_states->byName) return -1;
    Parameter* latest = nullptr;
    int state = -1;
    for (size_t i = 0; i < _states->states.size(); ++i) {
      Parameter& own = _parameters[_states->states[i].name];
      if (own.value == 0 || (latest && latest->order > own.order)) continue;
      latest = &own;
      state = static_cast<int>(i);
    }
    if (latest && latest->trigger) {
      *latest = {};
      if (anew) *anew = true;
    }
    return state;
  }

  void Decide() {
    _changed = false;
    if (std::exchange(_namesChanged, false)) {
      const bool left = std::exchange(_left, false);
      bool anew = false;
      int next = Named(&anew);
      if (next < 0 && left) next = _states->start;
      if (next >= 0 && (next != _state || anew)) return Enter(next, _unseen ? 0 : _states->blend);
    }
    for (const Change& change : _states->any) {
      if (!Holds(change)) continue;
      if (!Use(change) && change.to == _state) break;
      return Enter(change.to, change.blend);
    }
    for (const Change& change : state().to) {
      if (!Holds(change)) continue;
      Use(change);
      return Enter(change.to, change.blend);
    }
  }

  bool Holds(const Change& change) {
    if (change.atEnd && !_ended) return false;
    for (const Condition& condition : change.when) {
      if (!condition.Holds(_parameters[condition.name].value)) return false;
    }
    return true;
  }
  // True if a trigger was among its conditions.
  bool Use(const Change& change) {
    bool any = false;
    for (const Condition& condition : change.when) {
      Parameter& parameter = _parameters[condition.name];
      if (!parameter.trigger) continue;
      parameter = {};
      any = true;
    }
    return any;
  }

  void Enter(int next, float blend, float from = 0) {
    const std::string before = started() && state().marked ? state().name : "";
    if (_bound && blend > 0) _pose.Blend(*_bound, blend);
    _state = next;
    if (Traced()) Trace("anim", Join(state().name, "  of ", _animator.object().Path()));
    _offset = state().offset.empty() ? nullptr : &_parameters[state().offset];
    const int entry = ++_entry;
    _time = static_cast<double>(from) * state().clip->length();
    _calledTo = from > 0 ? _time : -1;
    _ended = false;
    _moves = true;
    _bound = &_pose.Bind(_animator.object(), state().clip);
    if (blend > 0) _pose.Blend(*_bound, blend);

    const auto above = _animator.GetInParents<IAnimatorState>();
    if (!above) return;
    const std::string name = state().name;
    const bool marked = state().marked;
    if (!before.empty()) {
      Guarded(&_animator, "OnStateEnded", [&] { above->OnStateEnded(before); });
    }
    if (marked && entry == _entry && above) {
      Guarded(&_animator, "OnStateBegan", [&] { above->OnStateBegan(name); });
    }
  }

  void Show(float passed) {
    const float length = state().clip->length();
    double time = _time;
    if (state().clip->loops()) {
      if (_offset) time += _offset->value * length;
      time -= std::floor(time / length) * length;  // its last moment is its first
    }
    const Pose::Layer layers[]{{_bound, static_cast<float>(time)}, _over};
    _shownTime = _time;
    _unseen = false;
    const int entry = _entry;
    const bool blends = _pose.Show({layers, _over.clip ? 2u : 1u}, passed);
    if (entry == _entry) _moves = blends;  // what was switched on may have entered another state
  }

  // Runs the calls after one moment up to another, both counted from the state's beginning.
  void CallBetween(double from, double to) {
    _calledTo = to;
    const std::shared_ptr<const Clip> clip = state().clip;
    const auto added = _added.find(clip.get());
    if (to <= from || (clip->calls().empty() && added == _added.end())) return;
    const int entry = _entry;
    double run = std::max(0.0, std::floor(from / clip->length())) * clip->length();
    for (int runs = 0; run <= to; run += clip->length()) {
      if (++runs > kMostRuns) {
        return LogOnce(Join(_animator.Describe(), ": the clip ", clip->name(), " of Animations/",
                            file, " runs too fast for its calls"));
      }
      auto call = [&](const std::vector<Clip::Call>& calls) {
        for (size_t i = 0; i < calls.size() && entry == _entry; ++i) {
          const Clip::Call one = calls[i];
          if (run + one.time <= from || run + one.time > to) continue;
          if (!Clip::Run(one, _animator)) {
            LogOnce(_animator.Describe() + ": nothing near it has a function " + one.function);
          }
        }
      };
      call(clip->calls());
      if (added != _added.end()) call(added->second);
      if (!clip->loops()) break;
    }
  }

  Animator& _animator;
  Pose& _pose;
  std::shared_ptr<const States> _states;
  std::map<std::string, Parameter> _parameters;
  std::map<const Clip*, std::vector<Clip::Call>> _added;
  int _order = 0;
  int _state = -1;
  const Parameter* _offset = nullptr;  // that the state names
  int _entry = 0;                      // grows with every state that is entered
  Pose::Bound* _bound = nullptr;
  Pose::Layer _over{};
  double _time = 0;       // in the state
  double _calledTo = -1;  // up to where its calls have run
  double _shownTime = -1;
  bool _unseen = true;  // since it began: a change needs no blend yet
  bool _moves = true;   // the pose changes although the time may stand still
  bool _ended = false;  // the clip, or one run of it, in the last step
  bool _changed = false, _namesChanged = false;  // something that can lead to another state
  bool _left = false;                            // the state's own bool was switched off
  int64_t _changedIn = 0;
};

AnimatorRun& Animator::Run() const {
  if (!_run || _run->file != _states) {
    auto& self = const_cast<Animator&>(*this);
    _run = std::make_shared<AnimatorRun>(self, self._pose, _states);
  }
  return *_run;
}

void Animator::SetBool(const std::string& name, bool value) { Run().Set(name, value); }
void Animator::SetInt(const std::string& name, int value) {
  Run().Set(name, static_cast<float>(value));
}
void Animator::SetFloat(const std::string& name, float value) { Run().Set(name, value); }
void Animator::SetTrigger(const std::string& name) { Run().Set(name, 1, true); }
void Animator::ResetTrigger(const std::string& name) { Run().Set(name, 0); }
float Animator::GetFloat(const std::string& name) const {
  const auto* parameter = Run().Find(name);
  return parameter ? parameter->value : 0;
}
bool Animator::GetBool(const std::string& name) const { return GetFloat(name) != 0; }
int Animator::GetInt(const std::string& name) const { return static_cast<int>(GetFloat(name)); }

void Animator::Play(const std::string& state, float from) { Run().Play(state, from); }

void Animator::Overlay(std::shared_ptr<const Clip> clip, float second) {
  Run().Overlay(std::move(clip), second);
}

const std::string& Animator::state() const {
  static const std::string none;
  Run().Settle();
  return Run().started() ? Run().state().name : none;
}

float Animator::share() const {
  Run().Settle();
  return Run().started() ? static_cast<float>(Run().time() / Run().state().clip->length()) : 0;
}

std::vector<std::shared_ptr<const Clip>> Animator::playing() const {
  Run().Settle();
  if (!Run().started()) return {};
  return {Run().state().clip};
}

void Animator::AddCall(const std::string& clip, Clip::Call call) {
  Run().AddCall(clip, std::move(call));
}

std::vector<std::string> Animator::clipNames() const {
  std::vector<std::string> names;
  for (const State& state : Run().states().states) {
    const std::string& name = state.clip->name();
    if (std::find(names.begin(), names.end(), name) == names.end()) names.push_back(name);
  }
  return names;
}

void Animator::OnEnabled() {
  if (Run().fresh) Run().Start();
}
void Animator::OnDisabled() {
  if (!object().activeInScene()) Run().fresh = true;
}
void Animator::OnAnimate() {
  if (Run().fresh) Run().Start();  // its file was named while it was on
  Run().Step((_realTime ? Time::RealDelta() : Time::Delta()) * _speed);
}

}  // namespace engine
