#include "engine/scene/TweenJob.h"

namespace engine {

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

bool Tween::isSequence() const { return dynamic_cast<SequenceJob*>(_job.get()); }

}  // namespace engine
