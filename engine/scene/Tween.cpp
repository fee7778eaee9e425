#include "engine/scene/Tween.h"

#include "engine/scene/Stages.h"
#include "engine/scene/Transform.h"
#include "engine/scene/TweenJob.h"

namespace engine {
namespace {

// In the order in which they were made: the later one writes last.
std::vector<std::shared_ptr<TweenJob>>& Jobs() {
  static std::vector<std::shared_ptr<TweenJob>> jobs;
  return jobs;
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

Tween Launch(std::shared_ptr<TweenJob> job) {
  Jobs().push_back(job);
  return Tween(std::move(job));
}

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
float Tween::duration() const { return _job ? static_cast<float>(_job->length) : 0; }
float Tween::elapsed() const { return _job ? static_cast<float>(std::max(0.0, _job->time())) : 0; }
Wait Tween::AsWait() const { return Wait(std::shared_ptr<const Running>(_job)); }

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
