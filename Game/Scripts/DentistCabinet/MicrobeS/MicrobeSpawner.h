#pragma once

#include "Game/Scripts/DentistCabinet/MicrobeS/Stock.h"
#include "Game/Scripts/Dravellis/Cues.h"
#include "Game/Scripts/Dravellis/Health/Health.h"
#include "Game/Scripts/Dravellis/Parameters.h"
#include "Game/Scripts/Effects/Motions.h"

namespace Dravellis {

// Pushes its body some way or other whenever it has nearly come to rest.
class MicrobeMover : public Component {
  SCENE(MicrobeMover, Component, m_rigidbody, m_impulse, m_torqueImpulse, m_speedThreshold)

  void OnPhysicsStep() override;

  Ref<Body> m_rigidbody;
  Vec2 m_impulse{0.5f, 1};  // from and to
  float m_torqueImpulse = 0.1f;
  float m_speedThreshold = 0.1f;
};

// Floats about the mouth. It takes one hit in half a second, and shakes meanwhile.
class Microbe : public Component {
  SCENE(Microbe, Component, m_collider, m_mover, m_health, m_shakingController, m_renderer,
        m_microbes, m_canvases, m_particles)

 public:
  static inline Event<Microbe&> Killed;  // a while after its death; it is hidden by then

  void Reinitialize();  // alive, in any of its looks
  void Damage(float amount);
  void Kill();
  bool isAlive() const { return m_health->isAlive(); }
  void SetOrder(const SortingOrderParams& order);
  void SetParticles(Ref<Particles> particles) { m_particles = particles; }

 private:
  void OnDisabled() override { m_hitTrack = false; }
  Routine Flinch();
  Routine Vanish();

  Ref<Collider> m_collider;
  Ref<MicrobeMover> m_mover;
  Ref<Health> m_health;
  Ref<Tavimor::ShakingTransform> m_shakingController;
  Ref<SpriteRenderer> m_renderer;
  std::vector<std::shared_ptr<Picture>> m_microbes;  // its looks
  std::vector<Ref<Canvas>> m_canvases;               // drawn just behind it
  Ref<Particles> m_particles;                        // of its death
  bool m_hitTrack = false;
};

// Lets microbes come one by one, as long as there are not too many and not all have come.
class PacedSpawner : public Component {
  SCENE(PacedSpawner, Component, m_initializeOnAwake, m_parent, m_spawnBounds,
        m_maxMicrobesOnScreen, m_totalMicrobesToSpawn, m_microbeRespawnRate, StartSpawning,
        StopSpawning, ForceSpawn)

 public:
  // From then on it takes the dead ones back, before later listeners hear of them.
  void Initialize();
  void Spawn();
  void ForceSpawn(int count);
  void StartSpawning();  // also after it has come to a limit
  void StopSpawning();   // for good, until it is switched off and on
  bool CanSpawn() const;

  virtual int activeCount() const = 0;
  int maxMicrobesOnScreen() const { return m_maxMicrobesOnScreen; }
  void SetMaxMicrobesOnScreen(int count) { m_maxMicrobesOnScreen = std::clamp(count, 2, 10); }
  int totalMicrobesToSpawn() const { return m_totalMicrobesToSpawn; }  // 0: without end
  void SetTotalMicrobesToSpawn(int count) { m_totalMicrobesToSpawn = std::max(count, 0); }
  float microbeRespawnRate() const { return m_microbeRespawnRate; }  // seconds
  void SetMicrobeRespawnRate(float seconds) {
    m_microbeRespawnRate = std::clamp(seconds, 1.0f, 10.0f);
  }

 protected:
  virtual void ListenToDeaths() = 0;
  virtual bool ShowOne() = 0;  // false if it has none to show
  SceneObject& parent() const { return *m_parent; }
  void ShowAnywhere(SceneObject& microbe) const;

 private:
  void OnStarted() override;
  void OnDisabled() override;
  Routine KeepSpawning();

  bool m_initializeOnAwake = false;
  Ref<SceneObject> m_parent;
  Vec2 m_spawnBounds{0};  // half the ellipse in which they appear, in the parent's space
  int m_maxMicrobesOnScreen = 5, m_totalMicrobesToSpawn = 9;
  float m_microbeRespawnRate = 2.5f;

  RoutineHandle m_spawnRoutine;
  bool m_initialized = false, m_stopped = false;
  int m_timesSpawned = 0;
};

// Does so with the microbes of the mouth.
class MicrobeSpawner : public PacedSpawner {
  SCENE(MicrobeSpawner, PacedSpawner, m_prefabs, m_microbeParticles, m_microbeOrders)

 public:
  int activeCount() const override { return m_microbes.activeCount(); }
  Ref<Microbe> AnyAlive() const;  // may be none

 private:
  void ListenToDeaths() override;
  bool ShowOne() override;

  std::vector<Ref<Microbe>> m_prefabs;
  Ref<Particles> m_microbeParticles;
  std::vector<SortingOrderParams> m_microbeOrders;
  Stock<Microbe> m_microbes;
};

}  // namespace Dravellis
