#pragma once

#include "Game/Scripts/DentistCabinet/Instruments/Instrument.h"
#include "Game/Scripts/DentistCabinet/MicrobeS/MicrobeSpawner.h"
#include "engine/drawing/Effects.h"

namespace Dravellis {

// Hurts the microbes under its head while it is in the child's hand.
class AntiMicrobeInstrument : public DentistCabinet::Instrument {
  SCENE(AntiMicrobeInstrument, DentistCabinet::Instrument, m_headProvider, m_headCollider,
        m_particles, m_anim, m_power, _instrumentFXClip, PickedInstrument)

 public:
  void PickedInstrument();

 private:
  void OnCreated() override;
  void OnFrame() override;
  void OnPicked() override { PickedInstrument(); }
  void OnReleased() override;
  void OnHeadEntered(Collider& other);
  void OnHeadLeft(Collider& other);

  Ref<Physics2DCallbackProvider> m_headProvider;
  Ref<Collider> m_headCollider;
  Ref<Particles> m_particles;
  Maybe<Animator> m_anim;
  float m_power = 0.25f;  // of each hit
  std::string _instrumentFXClip;
  std::vector<Ref<Microbe>> m_microbes;
};

}  // namespace Dravellis
