#include "engine/scene/Tween.h"

#include "engine/base/Time.h"
#include "engine/scene/RectTransform.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Stages.h"

namespace engine {
namespace {

constexpr double kRounding = 1e-5;  // seconds by which a sum of frames may miss an end

float OutBounce(float x) {
  constexpr float n = 7.5625f, d = 2.75f;
  if (x < 1 / d) return n * x * x;
  if (x < 2 / d) return n * (x - 1.5f / d) * (x - 1.5f / d) + 0.75f;
  if (x < 2.5f / d) return n * (x - 2.25f / d) * (x - 2.25f / d) + 0.9375f;
  return n * (x - 2.625f / d) * (x - 2.625f / d) + 0.984375f;
}

// Each family by its way in; the ways out and in-and-out are mirrored from it.
float In(Ease family, float x, float overshoot, float amplitude, float period) {
  switch (family) {
    case Ease::InSine:
      return 1 - std::cos(x * kPi / 2);
    case Ease::InQuad:
      return x * x;
    case Ease::InCubic:
      return x * x * x;
    case Ease::InQuart:
      return x * x * x * x;
    case Ease::InQuint:
      return x * x * x * x * x;
    case Ease::InExpo:
      return std::pow(2.0f, 10 * (x - 1)) - 0.001f * (1 - x);
    case Ease::InCirc:
      return 1 - std::sqrt(std::max(0.0f, 1 - x * x));
    case Ease::InBack:
      return x * x * ((overshoot + 1) * x - overshoot);
    case Ease::InElastic: {
      const float height = std::max(1.0f, amplitude), wave = period > 0 ? period : 0.3f;
      const float shift = wave / (2 * kPi) * std::asin(1 / height);
      return -height * std::pow(2.0f, 10 * (x - 1)) * std::sin((x - 1 - shift) * (2 * kPi) / wave);
    }
    case Ease::InBounce:
      return 1 - OutBounce(1 - x);
    default:
      return x;
  }
}

}  // namespace

float Eased(Ease ease, float share, float overshoot, float amplitude, float period) {
  if (share <= 0) return 0;
  if (share >= 1) return 1;
  if (ease == Ease::Linear) return share;
  const int place = static_cast<int>(ease) - 1, way = place % 3;
  const Ease family = static_cast<Ease>(place - way + 1);
  if (way == 0) return In(family, share, overshoot, amplitude, period);
  if (way == 1) return 1 - In(family, 1 - share, overshoot, amplitude, period);
  overshoot *= 1.525f;
  period *= 1.5f;
  return share < 0.5f ? In(family, share * 2, overshoot, amplitude, period) / 2
                      : 1 - In(family, 2 - share * 2, overshoot, amplitude, period) / 2;
}

// One movement. Its time is negative during the delay, then runs through all legs.
class TweenJob : public Running {
 public:
  TweenJob(const Object* target, float seconds) : length(std::max(0.0f, seconds)) {
    if (!target) return;
    _target = target->life();
    auto* component = dynamic_cast<const Component*>(target);
    _place = component ? component->object().life() : _target;
  }

  double length, delay = 0;
  int legs = 1;
  Loop loop = Loop::Restart;
  Clock clock = Clock::Game;
  bool late = false;
  bool paused = false;
  bool nested = false;  // a sequence moves it
  Ease ease = kDefaultEase;
  float overshoot = 1.70158f, amplitude = 1, period = 0.3f;
  std::function<float(float)> curve;
  Event<> started, stepped, looped, done, ended;

  bool running() const override { return !_over && !_target.gone(); }
  bool begun() const { return _begun; }
  bool gone() const { return _target.gone(); }
  bool Moves(const LifeRef& target) const { return _target == target; }
  bool IsOn(const LifeRef& place) const { return _place.set() && _place == place; }
  double time() const { return _time; }
  // Of all legs; of an endless one up to the end of its leg.
  double End() const { return length * (legs == kEndless ? _leg + 1 : legs); }

  void SetDelay(double seconds) {
    if (_begun || _over) return;
    delay = std::max(0.0, seconds);
    _time = -delay;
  }

  // One frame of a tween that runs by itself.
  void Step() {
    if (gone()) return Drop();
    if (paused || _over) return;
    const double passed = clock == Clock::Game ? Time::Delta() : Time::RealDelta();
    if (passed == 0 && _time < End()) return;
    Safely([&] {
      if (!_backwards) return RunTo(_time + passed);
      if (_time > 0) RunTo(std::max(0.0, _time - passed));
      if (_backwards && _time <= kRounding) Finish();
    });
  }

  // Moves to a time and tells what happens on the way.
  void RunTo(double to) {
    const int orders = _orders;
    auto interrupted = [&] { return _over || orders != _orders; };
    const bool back = to < _time;
    for (;;) {
      if (back ? !_begun || _time < 0 : to < -kRounding) {
        _time = to;
        return;
      }
      if (!_told) {
        _told = true;
        started();
        if (interrupted()) return;
      }
      EnsureBegun();
      const double edge = length * (back ? _leg : _leg + 1);
      const bool within = back ? to > edge + kRounding : to < edge - kRounding;
      _time = within ? to : edge;
      Place(back);
      if (_over) return;
      stepped();
      if (within || interrupted()) return;
      looped();
      if (interrupted()) return;
      if (back ? _leg == 0 : legs == kEndless ? length <= 0 : _leg + 1 >= legs) {
        if (!back) return Finish();
        _time = std::min(to, 0.0);
        return;
      }
      _leg += back ? -1 : 1;
      NextLeg(back);
      if (back ? to >= edge - kRounding : to <= edge + kRounding) return;
    }
  }

  // Jumps to a time without telling anyone.
  void SetTo(double time) {
    if (_killed) return;
    ++_orders;
    _time = legs == kEndless ? time : std::min(time, End());
    _leg = length > 0 ? static_cast<int>(std::max(0.0, _time) / length) : 0;
    if (legs != kEndless) _leg = std::min(_leg, legs - 1);
    if (nested) _over = _completing = time >= End() - kRounding;
    if (time >= 0) {
      _told = true;
      EnsureBegun();
    }
    if (_begun) PlaceSilently(time < 0);
  }

  void Complete() {
    if (!running() || std::exchange(_completing, true)) return;
    Safely([&] {
      ++_orders;
      if (_backwards) {
        RunTo(0);
      } else {
        if (legs == kEndless) legs = _leg + 1;
        RunTo(End());
      }
      Finish();
    });
  }

  void Kill() {
    if (!running()) return;
    _killed = _over = true;
    ++_orders;
    Killed();
    ended();
  }

  void Reverse() {
    _backwards = !_backwards;
    ++_orders;
  }

  // Ends it without a word, because its target is gone.
  virtual void Drop() { _killed = _over = true; }
  virtual void Release() { started = stepped = looped = done = ended = {}; }

  // What a sequence is made of.
  virtual std::vector<std::shared_ptr<TweenJob>> Parts() const { return {}; }
  // Lets a sequence run it once more.
  void Revive() {
    if (!_killed) _over = _completing = false;
  }
  virtual void BeginAnew() {
    if (_killed) return;
    _over = _completing = _begun = false;
    _time = -delay - 1;
    _leg = 0;
  }

 protected:
  virtual void Begin() = 0;
  virtual void Move(float share, int leg) = 0;  // 0..1 of the way, easing not yet applied
  virtual void NextLeg(bool /*back*/) {}
  virtual void PlaceSilently(bool back) { Place(back); }
  virtual void Killed() {}

  float Bent(float share) const {
    return curve ? curve(share) : Eased(ease, share, overshoot, amplitude, period);
  }
  void Place(bool back) { Move(Share(back), _leg); }
  float Share(bool back) const {
    const double way =
        length > 0 ? std::clamp((_time - length * _leg) / length, 0.0, 1.0) : (back ? 0 : 1);
    return static_cast<float>(loop == Loop::BackAndForth && _leg % 2 ? 1 - way : way);
  }
  bool over() const { return _over; }
  const LifeRef& target() const { return _target; }

 private:
  void EnsureBegun() {
    if (std::exchange(_begun, true)) return;
    Begin();
  }
  void Finish() {
    if (_over) return;
    _over = true;
    done();
    ended();
  }
  // What a getter or setter throws ends the tween, so that nobody waits for it forever.
  template <class F>
  void Safely(F&& run) {
    try {
      run();
    } catch (...) {
      LogCaught(_target.object(), "tween");
      Kill();
    }
  }

  LifeRef _target, _place;  // what it moves, and the scene object which that belongs to
  double _time = 0;
  int _leg = 0;
  int _orders = 0;  // grows when someone else decides how it goes on, maybe from its own callbacks
  bool _told = false, _begun = false, _over = false, _killed = false, _backwards = false;
  bool _completing = false;
};

namespace {

using Value = glm::vec4;
constexpr int kX = 1, kY = 2, kZ = 4, kAll = 15;

// Changes a value of up to four parts; it writes its own parts only.
class ValueJob : public TweenJob {
 public:
  ValueJob(const Object& target, const Value& to, int parts, float seconds)
      : TweenJob(&target, seconds), _to(to), _parts(parts) {}

  bool relative = false;  // `to` is an offset, and others may move the value meanwhile
  bool turns = false;     // degrees

 protected:
  virtual Value Get() const = 0;
  virtual void Set(const Value& value) = 0;
  virtual Value Offset(float share) const { return _way * share; }

  void Begin() override {
    _from = _last = Get();
    if (_anew) {
      _to = _from + _way;
    } else {
      _way = relative ? _to : Between(_from, _to);
    }
  }
  void BeginAnew() override {
    _anew = begun() && !relative;
    TweenJob::BeginAnew();
  }

  void Move(float share, int leg) override {
    const float bent = Bent(share);
    const Value now = relative || _parts != kAll ? Get() : _from;
    if (relative) _from += Between(_last, now);
    Value next = _from;
    if (loop == Loop::Incremental && leg > 0) {
      next += _way * static_cast<float>(leg) + Offset(bent);
    } else if (!relative && std::abs(bent - 1) < 1e-6f) {
      next = _to;
    } else if (bent != 0) {
      next += Offset(bent);
    }
    for (int i = 0; i < 4; ++i) {
      if (!(_parts >> i & 1)) next[i] = now[i];
    }
    Set(next);
    if (relative) _last = Get();
  }

  Value Between(const Value& from, const Value& to) const {
    if (!turns) return to - from;
    Value way(0);
    for (int i = 0; i < 3; ++i) way[i] = ShortestTurn(from[i], to[i]);
    return way;
  }

  Value _from{0}, _to, _way{0};

 private:
  Value _last{0};
  int _parts;
  bool _anew = false;
};

enum class Pose { World, Local, Turn, LocalTurn, Scale, Anchored, Size };

class PoseJob : public ValueJob {
 public:
  PoseJob(Transform& what, Pose pose, Vec3 to, int parts, float seconds)
      : ValueJob(what, Value(to, 0), parts | 8, seconds), _what(what), _kind(pose) {
    turns = pose == Pose::Turn || pose == Pose::LocalTurn;
  }

 protected:
  Value Get() const override {
    switch (_kind) {
      case Pose::World:
        return {_what.position(), 0};
      case Pose::Local:
        return {_what.localPosition(), 0};
      case Pose::Turn:
        return {_what.angles(), 0};
      case Pose::LocalTurn:
        return {_what.localAngles(), 0};
      case Pose::Scale:
        return {_what.localScale(), 0};
      case Pose::Anchored:
        return {Rect().anchoredPosition(), 0, 0};
      case Pose::Size:
        return {Rect().size(), 0, 0};
    }
    return Value(0);
  }
  void Set(const Value& value) override {
    const Vec3 to(value);
    switch (_kind) {
      case Pose::World:
        return _what.SetPosition(to);
      case Pose::Local:
        return _what.SetLocalPosition(to);
      case Pose::Turn:
        return _what.SetAngles(to);
      case Pose::LocalTurn:
        return _what.SetLocalAngles(to);
      case Pose::Scale:
        return _what.SetLocalScale(to);
      case Pose::Anchored:
        return Rect().SetAnchoredPosition(Vec2(to));
      case Pose::Size:
        return Rect().SetSize(Vec2(to));
    }
  }

 private:
  RectTransform& Rect() const { return static_cast<RectTransform&>(_what); }

  Transform& _what;
  Pose _kind;
};

class JumpJob : public PoseJob {
 public:
  JumpJob(Transform& what, Vec3 to, float height, int jumps, float seconds)
      : PoseJob(what, Pose::World, to, kAll, seconds),
        _height(height),
        _jumps(std::max(1, jumps)) {}

 protected:
  Value Offset(float share) const override {
    const float hop = share * static_cast<float>(_jumps), along = hop - std::floor(hop);
    return _way * share + Value(0, _height * 4 * along * (1 - along), 0, 0);
  }

 private:
  float _height;
  int _jumps;
};

// Moves through offsets from where it began, each reached at its share of the way.
class TraceJob : public PoseJob {
 public:
  using PoseJob::PoseJob;
  void Add(float share, Vec3 offset) { _trace.push_back({share, Value(offset, 0)}); }

 protected:
  Value Offset(float share) const override {
    auto next = std::upper_bound(_trace.begin(), _trace.end(), share,
                                 [](float at, const auto& point) { return at < point.first; });
    if (next == _trace.end()) return _trace.empty() ? Value(0) : _trace.back().second;
    if (next == _trace.begin()) return next->second;
    const auto& [at, offset] = next[-1];
    return offset + (next->second - offset) * ((share - at) / (next->first - at));
  }

  std::vector<std::pair<float, Value>> _trace;
};

// Passes through points at an even pace.
class PathJob : public TraceJob {
 public:
  PathJob(Transform& what, std::vector<Vec3> points, float seconds, bool curved)
      : TraceJob(what, Pose::World, points.empty() ? Vec3(0) : points.back(), kAll, seconds),
        _points(std::move(points)),
        _curved(curved) {
    if (_points.empty()) relative = true;
  }

 protected:
  void Begin() override {
    TraceJob::Begin();
    const Vec3 start(_from);
    std::vector<Vec3> way{Vec3(0)};
    for (const Vec3& point : _points) way.push_back(relative ? point : point - start);
    if (_curved && way.size() > 2) way = Curve(way);

    float whole = 0;
    for (size_t i = 1; i < way.size(); ++i) whole += Distance(way[i - 1], way[i]);
    _trace.clear();
    float at = 0;
    Add(0, way[0]);
    for (size_t i = 1; i < way.size(); ++i) {
      const float piece = Distance(way[i - 1], way[i]);
      if (piece <= 0) continue;
      at += piece;
      Add(at / whole, way[i]);
    }
  }

 private:
  static std::vector<Vec3> Curve(const std::vector<Vec3>& points) {
    constexpr int kPieces = 16;
    std::vector<Vec3> curve{points[0]};
    for (size_t i = 0; i + 1 < points.size(); ++i) {
      const Vec3 b = points[i], c = points[i + 1];
      const Vec3 a = i > 0 ? points[i - 1] : b - (c - b);
      const Vec3 d = i + 2 < points.size() ? points[i + 2] : c + (c - b);
      for (int piece = 1; piece <= kPieces; ++piece) {
        const float t = static_cast<float>(piece) / kPieces;
        curve.push_back(0.5f *
                        (2.0f * b + (c - a) * t + (2.0f * a - 5.0f * b + 4.0f * c - d) * t * t +
                         (3.0f * b - a - 3.0f * c + d) * t * t * t));
      }
    }
    return curve;
  }

  std::vector<Vec3> _points;
  bool _curved;
};

template <class T>
class FunctionJob : public ValueJob {
 public:
  FunctionJob(const Object& owner, std::function<T()> get, std::function<void(T)> set,
              const T& target, float seconds)
      : ValueJob(owner, ToValue(target), kAll, seconds),
        _get(std::move(get)),
        _set(std::move(set)) {}

 protected:
  Value Get() const override { return ToValue(_get()); }
  void Set(const Value& v) override {
    if constexpr (std::is_same_v<T, float>) {
      _set(v.x);
    } else if constexpr (std::is_same_v<T, Vec3>) {
      _set(Vec3(v));
    } else {
      _set({v.x, v.y, v.z, v.w});
    }
  }

 private:
  static Value ToValue(float f) { return {f, 0, 0, 0}; }
  static Value ToValue(Vec3 v) { return {v, 0}; }
  static Value ToValue(Colour c) { return {c.r, c.g, c.b, c.a}; }

  std::function<T()> _get;
  std::function<void(T)> _set;
};

// In the order in which they were made: the later one writes last.
std::vector<std::shared_ptr<TweenJob>>& Jobs() {
  static std::vector<std::shared_ptr<TweenJob>> jobs;
  return jobs;
}

Tween Launch(std::shared_ptr<TweenJob> job) {
  Jobs().push_back(job);
  return Tween(std::move(job));
}

Tween Put(Transform& what, Pose pose, Vec3 to, int parts, float seconds) {
  return Launch(std::make_shared<PoseJob>(what, pose, to, parts, seconds));
}

void StepAll(bool late) {
  auto& jobs = Jobs();
  bool anyOver = false;
  // Those that are made meanwhile begin with the next step.
  for (size_t i = 0, count = jobs.size(); i < count; ++i) {
    TweenJob& job = *jobs[i];  // stays alive: the list shrinks only below
    if (job.late == late && !job.nested) job.Step();
    anyOver |= job.nested || !job.running();
  }
  if (!anyOver) return;
  std::vector<std::shared_ptr<TweenJob>> gone;  // let go of when the list is whole again
  for (auto& job : jobs) {
    if (job->nested || !job->running()) gone.push_back(std::exchange(job, nullptr));
  }
  std::erase(jobs, nullptr);
  for (auto& job : gone) {
    if (!job->nested) job->Release();
  }
}

}  // namespace

// --- Sequences ---

class SequenceJob : public TweenJob {
 public:
  explicit SequenceJob(const Object* owner) : TweenJob(owner, 0) { ease = Ease::Linear; }

  double last = 0;  // when the latest one that Then added begins

  void Add(double at, std::shared_ptr<TweenJob> job) {
    if (!job || !job->running()) return;
    if (job->nested || job.get() == this) {
      LogWarning("A tween can be part of one sequence only");
      return;
    }
    if (!running()) return job->Kill();
    job->nested = true;
    if (job->legs == kEndless) job->legs = 1;
    if (job->begun()) job->SetTo(-job->delay - 1);
    const double end = at + job->delay + job->End();
    Insert({at, std::move(job), {}, false}, end);
  }
  void Add(double at, Action<> call) { Insert({at, nullptr, std::move(call), false}, at); }
  void Stretch(double end) { length = std::max(length, end); }

  std::vector<std::shared_ptr<TweenJob>> Parts() const override {
    std::vector<std::shared_ptr<TweenJob>> jobs;
    for (const Part& part : _parts) {
      if (part.job) jobs.push_back(part.job);
    }
    return jobs;
  }

  void Drop() override {
    TweenJob::Drop();
    for (auto& part : _parts) {
      if (part.job) part.job->Drop();
    }
  }
  void Release() override {
    TweenJob::Release();
    for (auto& part : _parts) {
      if (part.job) part.job->Release();
    }
    _parts.clear();
  }
  void BeginAnew() override {
    TweenJob::BeginAnew();
    EachAnew();
  }

 protected:
  void Begin() override {}

  void Move(float share, int /*leg*/) override {
    const double to = Bent(share) * length;
    const bool back = to < _at;
    _at = to;
    const auto parts = _parts.size();
    for (size_t i = 0; i < parts && i < _parts.size(); ++i) {
      Part& part = _parts[back ? parts - 1 - i : i];
      const bool reached = part.at <= to + kRounding;
      if (part.job) {
        MovePart(*part.job, to - part.at - part.job->delay, back, reached);
      } else if (back ? part.passed && part.at >= to - kRounding : !part.passed && reached) {
        part.passed = !back;
        const Action<> call = part.call;
        Guarded(call.owner(), "tween sequence", [&] { call(); });
      }
      if (over() || _at != to) return;  // ended or moved on by one of the calls
    }
  }

  void NextLeg(bool back) override {
    if (loop == Loop::BackAndForth) {
      // What stands at the turning point has had its call.
      for (Part& part : _parts) {
        if (!part.job && std::abs(part.at - _at) <= kRounding) part.passed = !part.passed;
      }
    } else if (loop == Loop::Incremental && !back) {
      EachAnew();
    } else {
      SetParts(back ? length : -1);
    }
  }
  void PlaceSilently(bool back) override {
    const double to = Bent(Share(back)) * length;
    SetParts(to > 0 ? to : -1);
  }
  void Killed() override {
    for (size_t i = 0; i < _parts.size(); ++i) {
      if (auto job = _parts[i].job) job->Kill();
    }
  }

 private:
  struct Part {
    double at;
    std::shared_ptr<TweenJob> job;
    Action<> call;
    bool passed;
  };

  void Insert(Part part, double end) {
    const auto after = std::upper_bound(_parts.begin(), _parts.end(), part.at,
                                        [](double at, const Part& each) { return at < each.at; });
    _parts.insert(after, std::move(part));
    Stretch(end);
  }

  static void MovePart(TweenJob& job, double to, bool back, bool reached) {
    if (job.gone()) return job.Drop();
    if (back) {
      if (!job.begun() || job.time() <= to) return;
      job.Revive();
      if (job.running()) job.RunTo(to);
    } else if (reached && job.running()) {
      job.RunTo(to);
    }
  }

  void SetParts(double to) {
    _at = std::max(0.0, to);
    for (size_t i = _parts.size(); i-- > 0;) {
      if (_parts[i].at > to) Set(_parts[i], to);
    }
    for (Part& part : _parts) {
      if (part.at <= to) Set(part, to);
    }
  }
  static void Set(Part& part, double to) {
    part.passed = part.at <= to;
    if (!part.job || part.job->gone()) return;
    part.job->SetTo(to - part.at - part.job->delay);
  }

  void EachAnew() {
    _at = 0;
    for (Part& part : _parts) {
      part.passed = false;
      if (part.job) part.job->BeginAnew();
    }
  }

  std::vector<Part> _parts;  // by time
  double _at = 0;
};

Sequence::Sequence(const Object* owner) : Tween(Launch(std::make_shared<SequenceJob>(owner))) {}

SequenceJob& Sequence::Job() const { return static_cast<SequenceJob&>(*job()); }

Sequence Sequence::Then(const Tween& next) const {
  Job().last = Job().length;
  Job().Add(Job().last, next.job());
  return *this;
}
Sequence Sequence::With(const Tween& next) const {
  return At(static_cast<float>(Job().last), next);
}
Sequence Sequence::At(float seconds, const Tween& next) const {
  Job().Add(std::max(0.0f, seconds), next.job());
  return *this;
}
Sequence Sequence::Pause(float seconds) const {
  Job().last = Job().length;
  Job().Stretch(Job().length + std::max(0.0f, seconds));
  return *this;
}
Sequence Sequence::Call(Action<> call) const {
  Job().Add(Job().length, std::move(call));
  return *this;
}

// --- The handle ---

Tween Tween::Delay(float seconds) const {
  if (_job) _job->SetDelay(seconds);
  return *this;
}
Tween Tween::Eased(Ease ease, float overshoot) const {
  if (_job) {
    _job->ease = ease;
    _job->overshoot = overshoot;
    _job->curve = nullptr;
  }
  return *this;
}
Tween Tween::Eased(Ease ease, float amplitude, float period) const {
  if (_job) {
    _job->ease = ease;
    _job->amplitude = amplitude;
    _job->period = period;
    _job->curve = nullptr;
  }
  return *this;
}
Tween Tween::Eased(std::function<float(float)> curve) const {
  if (_job) _job->curve = std::move(curve);
  return *this;
}
Tween Tween::Loops(int legs, Loop kind) const {
  if (_job) {
    _job->legs = legs < 0 ? kEndless : std::max(1, legs);
    _job->loop = kind;
  }
  return *this;
}
Tween Tween::On(Clock clock) const {
  if (_job) _job->clock = clock;
  return *this;
}
Tween Tween::Late() const {
  if (_job) _job->late = true;
  return *this;
}
Tween Tween::Relative() const {
  if (auto* value = dynamic_cast<ValueJob*>(_job.get())) value->relative = true;
  return *this;
}

Tween Tween::OnStart(Action<> call) const {
  if (_job) _job->started += std::move(call);
  return *this;
}
Tween Tween::OnStep(Action<> call) const {
  if (_job) _job->stepped += std::move(call);
  return *this;
}
Tween Tween::OnLoop(Action<> call) const {
  if (_job) _job->looped += std::move(call);
  return *this;
}
Tween Tween::OnDone(Action<> call) const {
  if (_job) _job->done += std::move(call);
  return *this;
}
Tween Tween::OnEnd(Action<> call) const {
  if (_job) _job->ended += std::move(call);
  return *this;
}

void Tween::Kill() const {
  if (auto job = _job) job->Kill();
}
void Tween::Complete() const {
  if (auto job = _job) job->Complete();
}
void Tween::Pause() const {
  if (_job) _job->paused = true;
}
void Tween::Resume() const {
  if (_job) _job->paused = false;
}
void Tween::Reverse() const {
  if (_job) _job->Reverse();
}
void Tween::GoTo(float seconds) const {
  if (running()) _job->SetTo(std::max(0.0f, seconds));
}

bool Tween::running() const { return _job && _job->running(); }
bool Tween::paused() const { return running() && _job->paused; }
bool Tween::isSequence() const { return dynamic_cast<SequenceJob*>(_job.get()); }
float Tween::duration() const { return _job ? static_cast<float>(_job->length) : 0; }
float Tween::elapsed() const { return _job ? static_cast<float>(std::max(0.0, _job->time())) : 0; }
Wait Tween::AsWait() const { return Wait(std::shared_ptr<const Running>(_job)); }

// --- What can move ---

Tween MoveTo(Transform& what, Vec3 position, float seconds) {
  return Put(what, Pose::World, position, kAll, seconds);
}
Tween MoveTo(Transform& what, Vec2 position, float seconds) {
  return Put(what, Pose::World, WithZ(position), kX | kY, seconds);
}
Tween MoveXTo(Transform& what, float x, float seconds) {
  return Put(what, Pose::World, {x, 0, 0}, kX, seconds);
}
Tween MoveYTo(Transform& what, float y, float seconds) {
  return Put(what, Pose::World, {0, y, 0}, kY, seconds);
}
Tween LocalMoveTo(Transform& what, Vec3 position, float seconds) {
  return Put(what, Pose::Local, position, kAll, seconds);
}
Tween LocalMoveTo(Transform& what, Vec2 position, float seconds) {
  return Put(what, Pose::Local, WithZ(position), kX | kY, seconds);
}
Tween LocalMoveXTo(Transform& what, float x, float seconds) {
  return Put(what, Pose::Local, {x, 0, 0}, kX, seconds);
}
Tween LocalMoveYTo(Transform& what, float y, float seconds) {
  return Put(what, Pose::Local, {0, y, 0}, kY, seconds);
}
Tween TurnTo(Transform& what, float degrees, float seconds) {
  return Put(what, Pose::Turn, {0, 0, degrees}, kZ, seconds);
}
Tween TurnTo(Transform& what, Vec3 angles, float seconds) {
  return Put(what, Pose::Turn, angles, kAll, seconds);
}
Tween LocalTurnTo(Transform& what, float degrees, float seconds) {
  return Put(what, Pose::LocalTurn, {0, 0, degrees}, kZ, seconds);
}
Tween LocalTurnTo(Transform& what, Vec3 angles, float seconds) {
  return Put(what, Pose::LocalTurn, angles, kAll, seconds);
}
Tween TurnBy(Transform& what, float degrees, float seconds) {
  return LocalTurnTo(what, degrees, seconds).Relative();
}
Tween ScaleTo(Transform& what, float scale, float seconds) {
  return ScaleTo(what, Vec3(scale), seconds);
}
Tween ScaleTo(Transform& what, Vec3 scale, float seconds) {
  return Put(what, Pose::Scale, scale, kAll, seconds);
}
Tween ScaleYTo(Transform& what, float scale, float seconds) {
  return Put(what, Pose::Scale, {0, scale, 0}, kY, seconds);
}
Tween AnchoredMoveTo(RectTransform& what, Vec2 position, float seconds) {
  return Put(what, Pose::Anchored, WithZ(position), kAll, seconds);
}
Tween AnchoredMoveXTo(RectTransform& what, float x, float seconds) {
  return Put(what, Pose::Anchored, {x, 0, 0}, kX, seconds);
}
Tween AnchoredMoveYTo(RectTransform& what, float y, float seconds) {
  return Put(what, Pose::Anchored, {0, y, 0}, kY, seconds);
}

Tween Change(const Object& owner, std::function<float()> get, std::function<void(float)> set,
             float target, float seconds) {
  return Launch(
      std::make_shared<FunctionJob<float>>(owner, std::move(get), std::move(set), target, seconds));
}
Tween Change(const Object& owner, std::function<Vec3()> get, std::function<void(Vec3)> set,
             Vec3 target, float seconds) {
  return Launch(
      std::make_shared<FunctionJob<Vec3>>(owner, std::move(get), std::move(set), target, seconds));
}
Tween Change(const Object& owner, std::function<Colour()> get, std::function<void(Colour)> set,
             Colour target, float seconds) {
  return Launch(std::make_shared<FunctionJob<Colour>>(owner, std::move(get), std::move(set), target,
                                                      seconds));
}

Tween JumpTo(Transform& what, Vec3 position, float height, int jumps, float seconds) {
  return Launch(std::make_shared<JumpJob>(what, position, height, jumps, seconds));
}
Tween FollowPath(Transform& what, std::vector<Vec3> points, float seconds, bool curved) {
  return Launch(std::make_shared<PathJob>(what, std::move(points), seconds, curved));
}

namespace {

// Swings about where it is, and ends there. `swing` gives each swing's offset; `calm` is the share
// by which it has calmed down at the end.
template <class F>
Tween Swing(Transform& what, Pose pose, int parts, float seconds, int vibrato, float calm,
            F&& swing) {
  auto job = std::make_shared<TraceJob>(what, pose, Vec3(0), parts, seconds);
  job->relative = true;
  job->ease = Ease::Linear;
  const int swings =
      std::max(2, static_cast<int>(std::lround(static_cast<float>(vibrato) * seconds)));
  job->Add(0, Vec3(0));
  for (int i = 0; i < swings; ++i) {
    const float share = static_cast<float>(i) / static_cast<float>(swings);
    job->Add((static_cast<float>(i) + 0.5f) / static_cast<float>(swings),
             swing(i) * (1 - share * calm));
  }
  job->Add(1, Vec3(0));
  return Launch(std::move(job));
}

Vec2 AnyWay(float strength) { return Turned({strength, 0}, Random::Range(0.0f, 360.0f)); }

// To and fro in the plane, first along `way`, and never beyond `reach`.
Tween ShakeInPlane(Transform& what, Pose pose, float seconds, Vec2 way, Vec2 reach, int vibrato,
                   bool fading, float randomness) {
  reach = glm::abs(reach);
  return Swing(what, pose, kX | kY, seconds, vibrato, fading ? 1.0f : 0.0f, [&](int i) {
    if (i > 0) way = Turned(-way, Random::Range(-randomness, randomness));
    return WithZ(glm::clamp(way, -reach, reach));
  });
}

}  // namespace

Tween ShakePosition(Transform& what, float seconds, float strength, int vibrato, bool fading,
                    float randomness) {
  return ShakeInPlane(what, Pose::Local, seconds, AnyWay(strength), Vec2(strength), vibrato, fading,
                      randomness);
}
Tween ShakePosition(Transform& what, float seconds, Vec2 strength, int vibrato, bool fading,
                    float randomness) {
  return ShakeInPlane(what, Pose::Local, seconds, strength, strength, vibrato, fading, randomness);
}
Tween ShakeScale(Transform& what, float seconds, float strength, int vibrato, bool fading,
                 float randomness) {
  return ShakeInPlane(what, Pose::Scale, seconds, AnyWay(strength), Vec2(strength), vibrato, fading,
                      randomness);
}
Tween PunchPosition(Transform& what, Vec3 way, float seconds, int vibrato, float elasticity) {
  return Swing(what, Pose::Local, kAll, seconds, vibrato, 1,
               [&](int i) { return i % 2 ? way * -elasticity : way; });
}
Tween PunchScale(Transform& what, Vec3 way, float seconds, int vibrato, float elasticity) {
  return Swing(what, Pose::Scale, kAll, seconds, vibrato, 1,
               [&](int i) { return i % 2 ? way * -elasticity : way; });
}

// --- All tweens of one object ---

namespace {

template <class F>
void ForTweensOn(const Object& target, F&& call) {
  auto* component = dynamic_cast<const Component*>(&target);
  const bool placeOnly = dynamic_cast<const Transform*>(component);
  const LifeRef& what = placeOnly || !component ? target.life() : component->object().life();
  auto visit = [&](auto& self, TweenJob& job) -> void {
    if (!job.running()) return;
    for (const auto& part : job.Parts()) self(self, *part);
    if (placeOnly ? job.Moves(what) : job.IsOn(what)) call(job);
  };
  auto& jobs = Jobs();
  for (size_t i = 0, count = jobs.size(); i < count; ++i) {
    const auto job = jobs[i];
    if (!job->nested) visit(visit, *job);
  }
}

}  // namespace

void KillTweens(const Object& target) {
  ForTweensOn(target, [](TweenJob& job) { job.Kill(); });
}
void CompleteTweens(const Object& target) {
  ForTweensOn(target, [](TweenJob& job) { job.Complete(); });
}
bool IsTweening(const Object& target) {
  bool any = false;
  ForTweensOn(target, [&](TweenJob&) { any = true; });
  return any;
}
void KillAllTweens() {
  for (auto& job : std::vector(Jobs())) job->Kill();
}

namespace stages {
void Tweens() { StepAll(false); }
void LateTweens() { StepAll(true); }
}  // namespace stages

}  // namespace engine
