#pragma once

#include "Game/Scripts/Dravellis/Health/Health.h"
#include "audio/PlayingSound.h"
#include "engine/drawing/Effects.h"
#include "engine/physics/Physics.h"

// A sore spot on a gum. It heals while something with its tag touches it: its health is in seconds.
// It appears without a size; who shows it gives it one.
class Gingivitis : public Component, public ITouch {
  SCENE(Gingivitis, Component, _nextGingivitis, _tagTrigger, _stars, _spot, m_spotScale, m_health,
        m_actionSounds, Reinitialize)

 public:
  static inline Event<> OnDeathGingivitis;
  static inline Event<Gingivitis&> Finished;  // after that; it is hidden by then

  void SetStarsParticles(Ref<Particles> stars) { _stars = stars; }
  void Reinitialize();  // sore again

 private:
  void OnEnabled() override;
  void OnTouching(Collider& other) override;
  void OnRubbed();
  void OnHealed();

  Maybe<SceneObject> _nextGingivitis;  // shown then
  std::string _tagTrigger;
  Maybe<Particles> _stars;
  Ref<Transform> _spot;       // the healed patch, which grows
  float m_spotScale = 0.45f;  // to this
  Ref<Dravellis::Health> m_health;
  std::vector<std::string> m_actionSounds;
  PlayingSound m_sound;
};
