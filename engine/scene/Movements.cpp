#include "engine/scene/RectTransform.h"
#include "engine/scene/TweenJob.h"

namespace engine {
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

Tween Put(Transform& what, Pose pose, Vec3 to, int parts, float seconds) {
  return Launch(std::make_shared<PoseJob>(what, pose, to, parts, seconds));
}

}  // namespace

Tween Tween::Relative() const {
  if (auto* value = dynamic_cast<ValueJob*>(_job.get())) value->relative = true;
  return *this;
}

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

}  // namespace engine
