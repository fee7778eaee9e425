#include "engine/animation/Figure.h"

#include "engine/base/Resources.h"
#include "engine/base/Time.h"
#include "engine/base/Trace.h"
#include "engine/drawing/Visual.h"

namespace engine {

struct Figure::Track {
  int number;
  std::shared_ptr<Play> play;
  std::shared_ptr<const Clip> clip;
  Pose::Bound* bound = nullptr;
  bool begun = false;
  bool due = false;  // a run has ended, and the next one waits for its delay
  struct Next {
    std::shared_ptr<Play> play;
    float delay;
  };
  std::vector<Next> next;
};

std::string Figure::PathOf(const std::string& name) const {
  return _clips.empty() || name.find('/') != std::string::npos ? name : _clips + "/" + name;
}

bool Figure::Has(const std::string& name) const {
  return !Resources::Find("Animations/" + PathOf(name), {".json"}).empty();
}

Figure::Track& Figure::TrackAt(int number) {
  auto at = std::find_if(_tracks.begin(), _tracks.end(),
                         [&](const auto& track) { return track->number >= number; });
  if (at == _tracks.end() || (*at)->number != number) {
    at = _tracks.insert(at, std::make_shared<Track>());
    (*at)->number = number;
  }
  return **at;
}

std::shared_ptr<Figure::Play> Figure::Make(int track, const std::string& name, bool loop) const {
  auto play = std::make_shared<Play>();
  play->name = name;
  play->track = track;
  play->loop = loop;
  play->length = Clip::LoadOrEmpty(PathOf(name))->length();
  return play;
}

void Figure::Begin(Track& track, std::shared_ptr<Play> play, float blend) {
  const auto before = std::exchange(track.play, std::move(play));
  if (track.bound && blend > 0) _pose.Blend(*track.bound, blend);
  track.bound = nullptr;
  track.begun = track.due = false;
  if (track.play) {
    if (Traced()) Trace("anim", Join(track.play->name, "  of ", object().Path()));
    track.clip = Clip::LoadOrEmpty(PathOf(track.play->name));
    track.bound = &_pose.Bind(object(), track.clip);
    if (blend > 0) _pose.Blend(*track.bound, blend);
  }
  _moves = true;
  if (!before) return;
  before->OnEnd();
  OnEnd(before);
}

std::shared_ptr<Figure::Play> Figure::Set(int track, const std::string& name, bool loop,
                                          float blend) {
  const auto play = Make(track, name, loop);
  Track& on = TrackAt(track);
  on.next.clear();
  Begin(on, play, on.play || track > 0 ? blend : 0);
  return play;
}

std::shared_ptr<Figure::Play> Figure::Append(int track, const std::string& name, bool loop,
                                             float delay) {
  const auto play = Make(track, name, loop);
  TrackAt(track).next.push_back({play, std::max(0.0f, delay)});
  return play;
}

void Figure::Clear(int track, float blend) {
  Track& on = TrackAt(track);
  on.next.clear();
  if (on.play) Begin(on, nullptr, blend);
}

std::shared_ptr<Figure::Play> Figure::playing(int track) const {
  for (const auto& each : _tracks) {
    if (each->number == track) return each->play;
  }
  return nullptr;
}

void Figure::OnCreated() {
  if (!_skin.empty()) ShowSkin();
  if (!_start.empty() && !playing(0)) Set(0, _start, true);
}

void Figure::OnAnimate() {
  const float passed = Time::Delta() * _speed;
  if (passed <= 0 && !_moves) return;
  // The events may set other plays and make new tracks.
  for (const auto& track : std::vector(_tracks)) Step(*track, passed);

  _layers.clear();
  for (const auto& track : _tracks) {
    if (!track->play) continue;
    const Play& play = *track->play;
    const float time = play.loop ? std::fmod(play.time, play.length) : play.time;
    _layers.push_back({track->bound, std::min(time, play.length)});
  }
  _moves = _pose.Show(_layers, passed);
}

void Figure::Step(Track& track, float passed) {
  const auto play = track.play;
  auto beginNext = [&](float waited) {
    if (track.next.empty() || (track.next.front().delay -= waited) > 0) return;
    const auto next = track.next.front().play;
    track.next.erase(track.next.begin());
    Begin(track, next, 0.1f);
  };
  if (!play) return beginNext(passed);

  const float before = track.begun ? play->time : -1;
  if (!std::exchange(track.begun, true)) {
    play->OnStart();
    OnStart(play);
  } else {
    play->time += passed;
    // A sum of frames may miss the end by a little.
    if (std::abs(play->time - play->length) < 1e-5f) play->time = play->length;
  }
  if (track.play != play) return;

  const auto clip = track.clip;
  for (const Clip::Call& call : clip->calls()) {
    const float run = play->loop ? std::floor(play->time / play->length) * play->length : 0;
    auto passes = [&](float at) { return at > before && at <= play->time; };
    if (!passes(run + call.time) && !(run > 0 && passes(run - play->length + call.time))) continue;
    OnCall(call.function);
    Clip::Run(call, *this);
    if (track.play != play) return;
  }

  const bool completed = play->loop ? std::floor(play->time / play->length) >
                                          std::floor(std::max(0.0f, before) / play->length)
                                    : before < play->length && play->time >= play->length;
  if (completed) {
    play->OnComplete();
    OnComplete(play);
  }
  if (track.play != play || track.next.empty()) return;
  if (!completed && (play->loop ? !track.due : play->time < play->length)) return;
  track.due = true;
  beginNext(completed ? 0 : passed);
}

// --- Skins ---

void Figure::SetSkin(const std::string& skin) {
  if (skin == _skin) return;
  if (!skin.empty() && !_skins.contains(skin)) {
    return LogError(Describe(), " has no skin ", skin);
  }
  _skin = skin;
  ShowSkin();
}

void Figure::ShowSkin() {
  for (const auto& [name, picture] : _unskinned) SetAttachment(name, picture);
  const auto skin = _skins.find(_skin);
  if (skin == _skins.end()) return;
  for (const auto& [name, path] : skin->second) {
    const auto slot = Pose::Find(object(), name);
    const auto visual = slot ? slot->Get<Visual>() : nullptr;
    if (visual) _unskinned.try_emplace(name, visual->picture());
    SetAttachment(name, path.empty() ? nullptr : Picture::Load(path));
  }
}

void Figure::SetAttachment(const std::string& slot, std::shared_ptr<Picture> picture) {
  const auto found = Pose::Find(object(), slot);
  if (!found) return LogError(Describe(), " has no slot ", slot);
  if (const auto visual = found->Get<Visual>()) {
    visual->SetEnabled(picture != nullptr);
    visual->SetPicture(std::move(picture));
  }
}

Ref<Transform> Figure::Bone(const std::string& name) const {
  const auto found = Pose::Find(object(), name);
  return found ? Ref<Transform>(found->transform()) : nullptr;
}

}  // namespace engine
