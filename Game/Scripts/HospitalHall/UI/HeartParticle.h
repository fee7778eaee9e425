#pragma once

#include "Game/Scripts/Effects/Pulsing.h"
#include "engine/drawing/Effects.h"

namespace Tavimor::HospitalHall {

// Plays the particles beside it each time a pulsing heart has swollen.
class HeartParticle : public Component {
  SCENE(HeartParticle, Component, _pulsing)

 private:
  void OnCreated() override {
    _pulsing->OnStartPulsation += {this, &HeartParticle::RestartCounter};
    _pulsing->OnStepCompletePulsation += {this, &HeartParticle::EnableParticle};
  }
  void RestartCounter() { _countOfSteps = 0; }
  void EnableParticle() {
    if (_countOfSteps++ % 2 == 0) Get<Particles>()->Play();
  }

  Ref<Pulsing> _pulsing;
  int _countOfSteps = 0;  // it swells in the even ones
};

}  // namespace Tavimor::HospitalHall
