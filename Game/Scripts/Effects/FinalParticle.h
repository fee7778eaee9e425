#pragma once

#include "engine/drawing/Effects.h"

// Confetti and stars for a chore that is done.
class FinalParticle : public Component {
  SCENE(FinalParticle, Component, _particles, Shown, ShowParticle)

 public:
  Event<> Shown;  // the room itself may be glad too

  void ShowParticle() {
    for (const auto& each : _particles) each->Play();
    Shown();
  }

 private:
  std::vector<Ref<Particles>> _particles;
};
