#pragma once

#include "engine/animation/Pose.h"

namespace engine {

// Plays named clips on numbered tracks; a higher track lies over the lower ones. Its bones are the
// scene objects below it, so things can hang on them.
class Figure : public Component {
  SCENE(Figure, Component, _clips, _skins, _skin, _start, _speed, _pose, _unskinned)

 public:
  struct Play {
    std::string name;
    int track = 0;
    bool loop = false;
    // Begun; given way to another, or cleared; and once for every finished run. One that doesn't
    // loop stays as it has ended.
    Event<> OnStart, OnEnd, OnComplete;
    float time = 0, length = 0;  // since it began; of one run
  };
  // The answer stays valid after it has been replaced. It starts with the next frame's animation.
  std::shared_ptr<Play> Set(int track, const std::string& name, bool loop, float blend = 0.1f);
  // Follows once the last one on the track has finished its run, `delay` seconds later.
  std::shared_ptr<Play> Append(int track, const std::string& name, bool loop, float delay = 0);
  void Clear(int track, float blend = 0.1f);
  std::shared_ptr<Play> playing(int track) const;  // none on an empty track
  bool Has(const std::string& name) const;

  void SetSkin(const std::string& skin);
  const std::string& skin() const { return _skin; }
  void SetAttachment(const std::string& slot, std::shared_ptr<Picture> picture);  // none hides it
  float speed() const { return _speed; }
  void SetSpeed(float speed) { _speed = speed; }
  Ref<Transform> Bone(const std::string& name) const;

  // For all plays; the argument is the one concerned.
  Event<std::shared_ptr<Play>> OnStart, OnEnd, OnComplete;
  Event<std::string> OnCall;  // the clips' calls, by name; functions of that name run too

 private:
  void OnCreated() override;
  void OnAnimate() override;

  struct Track;
  Track& TrackAt(int number);
  std::string PathOf(const std::string& name) const;
  std::shared_ptr<Play> Make(int track, const std::string& name, bool loop) const;
  void Begin(Track& track, std::shared_ptr<Play> play, float blend);
  void Step(Track& track, float passed);
  void ShowSkin();

  std::string _clips;  // folder of the clips
  // For each skin, the pictures of the objects below this one.
  std::map<std::string, std::map<std::string, std::string>> _skins;
  std::string _skin;
  std::string _start;  // a looping clip on track 0
  float _speed = 1;
  Pose _pose;
  std::map<std::string, std::shared_ptr<Picture>> _unskinned;  // what the skins have replaced
  std::vector<std::shared_ptr<Track>> _tracks;                 // by number
  std::vector<Pose::Layer> _layers;
  bool _moves = true;  // also while time stands still
};

}  // namespace engine
