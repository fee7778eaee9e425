#pragma once

#include "Game/Scripts/Dravellis/Cues.h"
#include "Game/Scripts/Dravellis/Health/Health.h"
#include "Game/Scripts/Dravellis/Microbes.h"
#include "Game/Scripts/Dravellis/Parameters.h"
#include "Game/Scripts/Effects/Motions.h"
#include "Game/Scripts/Pool/Stock.h"
#include "engine/drawing/Effects.h"
#include "engine/interface/Canvas.h"

namespace Dravellis {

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
  Maybe<Particles> m_particles;                      // of its death
  bool m_hitTrack = false;
};

// Lets microbes come into the mouth.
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
