#pragma once

#include "engine/drawing/Effects.h"

// Confetti and stars for a chore that is done.
class FinalParticle : public Component {
  SCENE(FinalParticle, Component, _particles, ShowParticle)

 public:
  void ShowParticle() {
    for (const auto& each : _particles) each->Play();
  }

 private:
  std::vector<Ref<Particles>> _particles;
};
