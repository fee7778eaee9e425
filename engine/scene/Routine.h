#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <variant>

#include "engine/base/Action.h"

namespace engine {

class Component;
class Routine;
class RoutineHandle;

// Something that takes time: a tween, a load, a sound.
struct Running {
  virtual ~Running() = default;
  virtual bool running() const = 0;
};

// What a routine yields: what it waits for.
class Wait {
 public:
  struct NextFrame {};
  struct Game {
    float seconds;
  };
  struct Real {
    float seconds;
  };
  struct EndOfFrame {};
  struct PhysicsStep {};

  Wait() = default;  // the next frame
  template <class Kind>
    requires(std::is_same_v<Kind, NextFrame> || std::is_same_v<Kind, Game> ||
             std::is_same_v<Kind, Real> || std::is_same_v<Kind, EndOfFrame> ||
             std::is_same_v<Kind, PhysicsStep>)
  Wait(Kind kind) : _for(kind) {}
  Wait(std::function<bool()> until) : _for(std::move(until)) {}
  Wait(std::shared_ptr<const Running> end) : _for(std::move(end)) {}
  Wait(Routine&& inner);

  // Anything else that can be waited for tells it by AsWait().
  template <class T>
    requires requires(const T& t) {
      { t.AsWait() } -> std::convertible_to<Wait>;
    }
  Wait(const T& waitable) : Wait(waitable.AsWait()) {}

 private:
  friend class Run;
  std::variant<NextFrame, Game, Real, EndOfFrame, PhysicsStep, std::function<bool()>,
               std::shared_ptr<const Running>, std::shared_ptr<Routine>>
      _for;
};

inline Wait NextFrame() { return {}; }
inline Wait::Game Seconds(float seconds) { return {seconds}; }  // of game time
inline Wait::Real RealSeconds(float seconds) { return {seconds}; }
inline Wait EndOfFrame() { return Wait::EndOfFrame{}; }
inline Wait AfterPhysicsStep() { return Wait::PhysicsStep{}; }
// A closure that captures more than pointers and numbers needs a name of its own: the compiler
// destroys one that is written inside a co_yield twice.
template <class F>
Wait Until(F&& condition) {
  static_assert(std::is_lvalue_reference_v<F> || std::is_trivially_destructible_v<F>,
                "give the closure a name first: auto done = [...] { ... }; co_yield Until(done);");
  return Wait(std::function<bool()>(std::forward<F>(condition)));
}

// A job that is written in one piece and takes its time: it yields what it waits for. Parameters
// are taken by value. A routine that is a member function ends with its object.
class Routine {
 public:
  struct promise_type {
    promise_type() = default;
    template <class Self, class... Rest>
    explicit promise_type(Self& self, Rest&...) {
      if constexpr (std::is_base_of_v<Object, std::remove_cvref_t<Self>>) owner = self.life();
    }

    Routine get_return_object() {
      return Routine(std::coroutine_handle<promise_type>::from_promise(*this));
    }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    std::suspend_always yield_value(Wait next) {
      wait = std::move(next);
      return {};
    }
    void return_void() {}
    void unhandled_exception() { failure = std::current_exception(); }
    template <class T>
    void await_transform(T&&) = delete;  // a routine only yields

    LifeRef owner;
    Wait wait;
    std::exception_ptr failure;
  };

  Routine() = default;
  Routine(Routine&& other) noexcept : _handle(std::exchange(other._handle, nullptr)) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(_handle, other._handle);
    return *this;
  }
  ~Routine() {
    if (_handle) _handle.destroy();
  }

  explicit operator bool() const { return bool(_handle); }
  bool done() const { return !_handle || _handle.done() || _handle.promise().owner.gone(); }

  // Runs it up to its next wait, whatever the last one was for; false once it has ended. What it
  // throws comes out here.
  bool Step();
  const Wait& waitingFor() const { return _handle.promise().wait; }

 private:
  explicit Routine(std::coroutine_handle<promise_type> handle) : _handle(handle) {}

  std::coroutine_handle<promise_type> _handle;
};

// A started routine. Copies are the same run; all calls on an empty or finished one are harmless.
class RoutineHandle {
 public:
  RoutineHandle() = default;
  explicit RoutineHandle(std::shared_ptr<class Run> run) : _run(std::move(run)) {}

  void Stop();
  bool running() const;
  bool failed() const;  // ended by an exception
  Wait AsWait() const;
  explicit operator bool() const { return running(); }
  bool operator==(const RoutineHandle&) const = default;

 private:
  std::shared_ptr<class Run> _run;
};

// Runs a routine to its first wait. `Component::StartRoutine` is the everyday form; these belong to
// the active scene, and to the program.
RoutineHandle StartSceneRoutine(Routine routine);
RoutineHandle StartProgramRoutine(Routine routine);

// A call that comes later; it is dropped when its owner is gone.
class DelayHandle {
 public:
  DelayHandle() = default;
  explicit DelayHandle(std::shared_ptr<struct Delay> delay) : _delay(std::move(delay)) {}

  void Cancel();
  bool running() const;

 private:
  std::shared_ptr<struct Delay> _delay;
};

// After(Seconds(2), {this, &Bell::Ring});  After(RealSeconds(2), {this, [this] { … }});
DelayHandle After(Wait::Game delay, Action<> call);
DelayHandle After(Wait::Real delay, Action<> call);

// Queues a call, from any thread, that comes before the components' next OnFrame.
void CallOnMainThread(std::function<void()> call);

}  // namespace engine
