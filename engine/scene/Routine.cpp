#include "engine/scene/Routine.h"

#include <algorithm>
#include <mutex>
#include <vector>

#include "engine/base/Time.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Stages.h"

namespace engine {

Wait::Wait(Routine&& inner) : _for(std::make_shared<Routine>(std::move(inner))) {}

bool Routine::Step() {
  if (done()) return false;
  _handle.promise().wait = Wait();
  _handle.resume();
  if (auto failure = std::exchange(_handle.promise().failure, nullptr)) {
    std::rethrow_exception(failure);
  }
  return !_handle.done();
}

// A started routine with those that it waits for: the innermost one is stepped.
class Run : public Running {
 public:
  Run(Routine routine, LifeRef owner) : _owner(std::move(owner)) {
    _stack.push_back(std::make_shared<Routine>(std::move(routine)));
  }

  bool running() const override { return !_ended && !_owner.gone() && !_stack.front()->done(); }
  bool failed() const { return _failed; }
  const LifeRef& owner() const { return _owner; }

  // Lets go at once of all that its routines hold.
  void Stop() {
    _ended = true;
    if (!_stepping) const auto gone = std::exchange(_stack, {});
  }

  // The moments at which a wait can be over.
  enum class Moment { Frame, PhysicsStep, EndOfFrame };

  void Proceed(Moment moment) {
    if (_stepping) return;
    if (!running()) return Stop();
    DropOrphans();
    bool over = false;
    if (!Try([&] { over = IsOver(moment); })) {
      if (_stack.size() == 1) return Stop();
      _stack.pop_back();
      over = true;
    }
    if (over || _ended) StepOn();
  }

  // Steps up to the next wait that takes time.
  void StepOn() {
    // A loop over waits that are over at once must not hang the program.
    for (int steps = 0; steps < 1000; ++steps) {
      if (!running()) break;
      DropOrphans();
      Routine& top = *_stack.back();
      bool goesOn = false;
      Try([&] { goesOn = top.Step(); });
      if (_ended) break;
      if (!goesOn) {
        if (_stack.size() == 1) break;
        _stack.pop_back();
        continue;
      }
      if (Begin(top.waitingFor())) return;
    }
    if (!running()) Stop();
  }

 private:
  // Runs code of the innermost routine; false if it throws.
  template <class F>
  bool Try(F&& call) {
    bool succeeded = true;
    _stepping = true;
    const RunningAs as(_owner.object());
    try {
      call();
    } catch (...) {
      LogCaught(_owner.object(), "routine");
      _failed = _stack.size() == 1;
      succeeded = false;
    }
    _stepping = false;
    return succeeded;
  }

  // A routine whose object is gone takes with it those that it waits for.
  void DropOrphans() {
    for (size_t i = 1; i + 1 < _stack.size(); ++i) {
      if (_stack[i]->done()) _stack.resize(i + 1);
    }
  }

  // False if there is nothing to wait for.
  bool Begin(const Wait& wait) {
    _since = Time::Frame();
    if (auto* game = std::get_if<Wait::Game>(&wait._for)) _due = Time::Now() + game->seconds;
    if (auto* real = std::get_if<Wait::Real>(&wait._for)) _due = Time::RealNow() + real->seconds;
    if (auto* end = std::get_if<std::shared_ptr<const Running>>(&wait._for)) {
      return *end && (*end)->running();
    }
    if (auto* inner = std::get_if<std::shared_ptr<Routine>>(&wait._for)) {
      if (!(*inner)->done()) _stack.push_back(*inner);
      return false;
    }
    return true;
  }

  bool IsOver(Moment moment) const {
    constexpr double kRounding = 1e-6;
    if (_stack.back()->done()) return moment == Moment::Frame;
    const auto& what = _stack.back()->waitingFor()._for;
    if (std::holds_alternative<Wait::PhysicsStep>(what)) return moment == Moment::PhysicsStep;
    if (std::holds_alternative<Wait::EndOfFrame>(what)) return moment == Moment::EndOfFrame;
    if (moment != Moment::Frame || _since == Time::Frame()) return false;
    if (std::holds_alternative<Wait::Game>(what)) return Time::Now() >= _due - kRounding;
    if (std::holds_alternative<Wait::Real>(what)) return Time::RealNow() >= _due - kRounding;
    if (auto* condition = std::get_if<std::function<bool()>>(&what)) return (*condition)();
    if (auto* end = std::get_if<std::shared_ptr<const Running>>(&what)) {
      return !*end || !(*end)->running();
    }
    return true;
  }

  std::vector<std::shared_ptr<Routine>> _stack;
  LifeRef _owner;
  double _due = 0;
  int64_t _since = 0;
  bool _stepping = false;
  bool _ended = false;
  bool _failed = false;
};

struct Delay {
  double due;
  bool real;
  int64_t since;
  Action<> call;
};

namespace {

std::vector<std::shared_ptr<Run>>& Runs() {
  static std::vector<std::shared_ptr<Run>> runs;
  return runs;
}

// Those that have not reached their first wait.
std::vector<Run*>& Starting() {
  static std::vector<Run*> starting;
  return starting;
}

std::vector<std::shared_ptr<Delay>>& Delays() {
  static std::vector<std::shared_ptr<Delay>> delays;
  return delays;
}

struct CallQueue {
  std::mutex lock;
  std::vector<std::function<void()>> calls;
};
CallQueue& Queue() {
  static CallQueue queue;
  return queue;
}

RoutineHandle Start(Routine routine, LifeRef owner) {
  auto run = std::make_shared<Run>(std::move(routine), std::move(owner));
  Starting().push_back(run.get());
  run->StepOn();
  Starting().pop_back();
  if (run->running()) Runs().push_back(run);
  return RoutineHandle(run);
}

void StepAll(Run::Moment moment) {
  auto& runs = Runs();
  for (size_t i = 0, count = runs.size(); i < count; ++i) {
    const auto run = runs[i];
    run->Proceed(moment);
  }
  std::erase_if(runs, [](const auto& run) { return !run->running(); });
}

void CallDelayed() {
  auto isDue = [](const std::shared_ptr<Delay>& delay) {
    return delay->since < Time::Frame() &&
           delay->due <= (delay->real ? Time::RealNow() : Time::Now()) + 1e-6;
  };
  std::vector<std::shared_ptr<Delay>> due;
  std::copy_if(Delays().begin(), Delays().end(), std::back_inserter(due), isDue);
  std::stable_sort(due.begin(), due.end(), [](auto& a, auto& b) { return a->due < b->due; });
  for (auto& delay : due) {
    if (!delay->call) continue;  // cancelled by one of those before it
    const Action<> call = std::exchange(delay->call, nullptr);
    Guarded(call.owner(), "delayed call", [&] { call(); });
  }
  std::erase_if(Delays(), [](const auto& delay) { return !delay->call; });
}

DelayHandle Add(double due, bool real, Action<> call) {
  Delays().push_back(std::make_shared<Delay>(Delay{due, real, Time::Frame(), std::move(call)}));
  return DelayHandle(Delays().back());
}

}  // namespace

void RoutineHandle::Stop() {
  if (_run) _run->Stop();
}
bool RoutineHandle::running() const { return _run && _run->running(); }
bool RoutineHandle::failed() const { return _run && _run->failed(); }
Wait RoutineHandle::AsWait() const { return Wait(std::shared_ptr<const Running>(_run)); }

void DelayHandle::Cancel() {
  if (_delay) _delay->call = nullptr;
}
bool DelayHandle::running() const { return _delay && _delay->call; }

RoutineHandle StartProgramRoutine(Routine routine) { return Start(std::move(routine), LifeRef()); }
RoutineHandle StartSceneRoutine(Routine routine) {
  return Start(std::move(routine), Scene::Active().life());
}

RoutineHandle Component::StartRoutine(Routine routine) {
  if (!_object || !_object->activeInScene()) {
    LogWarning("A routine can't start on an inactive object: ", Describe());
    return {};
  }
  _hasRoutines = true;
  return Start(std::move(routine), life());
}

void Component::StopRoutines() {
  _hasRoutines = false;
  for (Run* run : Starting()) {
    if (run->owner() == life()) run->Stop();
  }
  for (auto& run : std::vector(Runs())) {
    if (run->owner() == life()) run->Stop();
  }
}

DelayHandle After(Wait::Game delay, Action<> call) {
  return Add(Time::Now() + delay.seconds, false, std::move(call));
}
DelayHandle After(Wait::Real delay, Action<> call) {
  return Add(Time::RealNow() + delay.seconds, true, std::move(call));
}

void CallOnMainThread(std::function<void()> call) {
  std::lock_guard hold(Queue().lock);
  Queue().calls.push_back(std::move(call));
}

namespace stages {

void QueuedCalls() {
  std::vector<std::function<void()>> calls;
  {
    std::lock_guard hold(Queue().lock);
    calls.swap(Queue().calls);
  }
  for (auto& call : calls) Guarded(nullptr, "queued call", [&] { call(); });
}

void Routines() {
  CallDelayed();
  StepAll(Run::Moment::Frame);
}
void PhysicsRoutines() { StepAll(Run::Moment::PhysicsStep); }
void LastRoutines() { StepAll(Run::Moment::EndOfFrame); }

}  // namespace stages

}  // namespace engine
