#pragma once

#include "audio/PlayingSound.h"

namespace Tavimor::Dravellis::DentistCabinet {

// Pimsy walks in when the cabinet opens.
class PimsyDentist : public Component {
  SCENE(PimsyDentist, Component, _animator, _rootPimsy, _rotation, _sceneCenter, _backgroundPoint,
        EnterScene, ExitScene, SpeakTask)

 public:
  void EnterScene();
  void ExitScene();
  void SpeakTask() {}  // the steps speak for themselves

 private:
  void OnStarted() override { EnterScene(); }
  Tween WalkTo(const Transform& place, const std::string& trigger);

  Ref<Animator> _animator;
  Ref<Transform> _rootPimsy, _sceneCenter, _backgroundPoint;
  float _rotation = 0;  // above 90 it comes in walking to the right
  PlayingSound _walk;
};

}  // namespace Tavimor::Dravellis::DentistCabinet
