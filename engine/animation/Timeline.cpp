#include "engine/animation/Timeline.h"

#include "engine/base/Time.h"
#include "engine/base/Trace.h"

namespace engine {
namespace {

struct Played : Running {
  explicit Played(const Timeline& t) : timeline(const_cast<Timeline&>(t)) {}
  bool running() const override { return timeline && timeline->playing(); }
  Ref<Timeline> timeline;
};

}  // namespace

float TimelineClip::length() const {
  return _length ? *_length
                 : std::max(0.0f, ContentLength() - _skipped) / std::max(0.001f, std::abs(_speed));
}

float Timeline::length() const {
  float end = 0;
  for (const auto& track : GetAllInChildren<TimelineTrack>(Inactive::Include)) {
    for (const auto& clip : track->clips()) end = std::max(end, clip->end());
  }
  return end;
}

Wait Timeline::AsWait() const { return std::shared_ptr<const Running>(new Played(*this)); }

void Timeline::Play() {
  if (_playing || !live()) return;
  StopClips();
  if (_time >= length()) _time = 0;
  Prepare();
  _playing = _stands = true;
  if (Traced()) Trace("anim", "timeline  of " + object().Path());
}

void Timeline::Pause() {
  StopClips();
  _playing = false;
}

void Timeline::Stop() {
  Pause();
  _time = 0;
}

void Timeline::GoTo(float seconds) {
  if (_playing) StopClips();
  _time = std::max(0.0f, seconds);
  _stands = true;
  if (_playing) return;
  if (_clips.empty()) Prepare();
  ShowClips();
}

void Timeline::OnStarted() {
  if (_playAtOnce) Play();
}

void Timeline::OnAnimate() {
  if (!_playing) return;
  if (!std::exchange(_stands, false)) {
    _time += (_realTime ? Time::RealDelta() : Time::Delta()) * std::max(0.0f, _speed);
  }
  const float end = length();
  if (_time < end - 1e-5f) return ShowClips();
  StopClips();
  if (_loop && end > 0) {
    _time = std::fmod(_time, end);
    return ShowClips();
  }
  _playing = false;
  _time = end;
  OnEnded();
}

void Timeline::Prepare() {
  _clips.clear();
  for (const auto& track : GetAllInChildren<TimelineTrack>()) {
    if (!track->live()) continue;
    const size_t first = _clips.size();
    for (const auto& clip : track->clips()) {
      if (!clip->live()) continue;
      Guarded(clip.get(), "CreatePlayable", [&] {
        if (ClipPlayer* player = clip->CreatePlayable(*this)) {
          _clips.push_back(
              {clip, player, clip->start(), clip->end(), clip->_blendIn, clip->_blendOut});
        }
      });
    }
    const auto from = _clips.begin() + static_cast<std::ptrdiff_t>(first);
    std::stable_sort(from, _clips.end(), [](auto& a, auto& b) { return a.start < b.start; });
    for (size_t i = first + 1; i < _clips.size(); ++i) {
      const float both = _clips[i - 1].end - _clips[i].start;
      _clips[i].blendIn = std::max(_clips[i].blendIn, both);
      _clips[i - 1].blendOut = std::max(_clips[i - 1].blendOut, both);
    }
  }
}

void Timeline::ShowClips() {
  auto isInside = [&](const Placed& clip) { return _time >= clip.start && _time < clip.end; };
  const double at = _time;
  for (size_t i = 0; i < _clips.size(); ++i) {
    if (_clips[i].begun && !isInside(_clips[i])) {
      _clips[i].begun = false;
      Tell(_clips[i], &ClipPlayer::OnStopped);
    }
  }
  // A clip may stop the timeline or send it elsewhere.
  for (size_t i = 0; i < _clips.size() && _time == at; ++i) {
    if (!isInside(_clips[i])) continue;
    if (!std::exchange(_clips[i].begun, true)) Tell(_clips[i], &ClipPlayer::OnBegan);
    if (i < _clips.size() && _clips[i].begun) {
      Tell(_clips[i], &ClipPlayer::OnBeforeFrame);
    }
  }
}

void Timeline::StopClips() {
  for (size_t i = 0; i < _clips.size(); ++i) {
    if (std::exchange(_clips[i].begun, false)) Tell(_clips[i], &ClipPlayer::OnStopped);
  }
}

void Timeline::Tell(Placed& placed, void (ClipPlayer::*what)(const TimelineMoment&)) {
  const Ref<TimelineClip> clip = placed.clip;
  if (!clip) return;
  const float since = static_cast<float>(_time) - placed.start,
              left = placed.end - placed.start - since;
  auto share = [](float time, float blend) {
    return blend > 0 ? std::clamp(time / blend, 0.0f, 1.0f) : 1.0f;
  };
  const TimelineMoment moment{clip->skipped() + since * clip->speed(),
                              share(since, placed.blendIn) * share(left, placed.blendOut),
                              _playing};
  ClipPlayer* player = placed.player;
  Guarded(clip.get(), "timeline", [&] { (player->*what)(moment); });
}

}  // namespace engine
