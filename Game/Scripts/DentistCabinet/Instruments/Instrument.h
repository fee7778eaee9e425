#pragma once

#include "Game/Scripts/Dravellis/DentistCabinet/DentistTaskController.h"
#include "Game/Scripts/Dravellis/Drag/DraggableItem2D.h"
#include "Game/Scripts/Dravellis/Health/Health.h"
#include "Game/Scripts/Dravellis/Health/Physics2DCallbackProvider.h"
#include "engine/drawing/Effects.h"

namespace Dravellis::DentistCabinet {

// What the child takes out of a holder. It belongs to the holder no longer from then on, and is
// silent whenever it is put away.
class Instrument : public DraggableItem2D {
  SCENE(Instrument, DraggableItem2D)

 protected:
  void OnCreated() override;
  void OnDisabled() override;
  virtual void OnPicked() {}
  virtual void OnReleased() {}

  void StartSound(const std::string& name, float volume = 1, bool loop = true);  // unless it sounds
  void StopSound();

  PlayingSound m_sound;
};

// Something that an instrument wears down. It lingers a moment after that, and is destroyed.
class WornZone : public Component {
  SCENE(WornZone, Component, m_health, m_particles)

 public:
  Event<> finished;  // it is destroyed; not raised when it goes with its scene

  bool isFinished() const { return !m_health->isAlive(); }

 protected:
  virtual void OnWorn(float share) = 0;  // of all its health
  virtual float Vanish() = 0;            // answers the seconds that it takes

  Ref<Particles> m_particles;

 private:
  void OnCreated() override;
  void OnDestroyed() override;
  void OnKilled();

  Ref<Health> m_health;
};

// An instrument that works as long as its head is over a living zone of its kind. The damage is
// done by a DamageOnTrigger2D on that head.
class WearingInstrument : public Instrument {
  SCENE(WearingInstrument, Instrument, m_headCollider, m_anim, m_volume)

 protected:
  void OnCreated() override;
  virtual Ref<WornZone> ZoneOf(const Collider& other) const = 0;
  virtual void SetWorking(bool working) = 0;

  Ref<Animator> m_anim;
  float m_volume = 0.5f;

 private:
  void OnHeadEntered(Collider& other);
  void OnHeadLeft(Collider& other) { Forget(ZoneOf(other)); }
  void OnZoneFinished() { Forget(nullptr); }
  void Forget(Ref<WornZone> left);  // and all that are worn away

  Ref<Physics2DCallbackProvider> m_headCollider;
  std::vector<Ref<WornZone>> m_entered;
};

}  // namespace Dravellis::DentistCabinet
