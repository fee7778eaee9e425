#pragma once

#include "engine/physics/Physics.h"

// What all rooms with microbes share.
namespace Dravellis {

// Keeps a body drifting: whenever it has nearly come to rest it gets a push in any direction.
class MicrobeMover : public Component {
  SCENE(MicrobeMover, Component, m_rigidbody, m_impulse, m_torqueImpulse, m_speedThreshold)

 private:
  void OnPhysicsStep() override;

  Ref<Body> m_rigidbody;
  Vec2 m_impulse{0.5f, 1};       // the least push and the greatest
  float m_torqueImpulse = 0.1f;  // either way
  float m_speedThreshold = 0.1f;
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
  void ShowAnywhere(SceneObject& microbe, float z = 0) const;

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

}  // namespace Dravellis
