#pragma once

#include "engine/base/Time.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Tween.h"

namespace engine {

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
  static constexpr double kRounding = 1e-5;  // seconds by which a sum of frames may miss an end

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

// It runs from the next tween step on.
Tween Launch(std::shared_ptr<TweenJob> job);

}  // namespace engine
