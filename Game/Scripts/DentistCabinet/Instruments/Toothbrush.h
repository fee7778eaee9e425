#pragma once

#include "Game/Scripts/DentistCabinet/Instruments/Instrument.h"

namespace Dravellis {

// Whitens a yellow tooth once its head has travelled far enough over it.
class Toothbrush : public DentistCabinet::Instrument {
  SCENE(Toothbrush, DentistCabinet::Instrument, m_particles, m_headCollider, m_requiredDistance,
        m_brushingClip, m_stopSoundDelay)

 public:
  // In each frame, for each tooth under the head: the share of its whole way that was brushed.
  static inline Event<PatientTooth&, float> Brushed;

 private:
  void OnCreated() override;
  void OnFrame() override;
  void OnPicked() override;
  void OnReleased() override;
  void OnHeadEntered(Collider& other);
  void OnHeadLeft(Collider& other) { Leave(other.GetInParents<PatientTooth>()); }
  void Leave(Ref<PatientTooth> tooth);
  void FollowWithSound(float travel);
  void PauseSound(bool paused);

  Ref<Particles> m_particles;  // the foam
  Ref<Physics2DCallbackProvider> m_headCollider;
  float m_requiredDistance = 10;  // world units
  std::string m_brushingClip;
  float m_stopSoundDelay = 0.2f;  // seconds that it sounds on at rest

  Qova::UnorderedList<Ref<PatientTooth>> m_activeTeeth;  // under the head
  std::map<const PatientTooth*, float> m_teethDistances;
  Vec2 m_lastPos{0};
  DelayHandle m_delayRoutine;
};

}  // namespace Dravellis
