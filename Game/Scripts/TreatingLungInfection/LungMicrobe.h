#pragma once

#include "Game/Scripts/Doable/SoundNodes.h"
#include "Game/Scripts/Dravellis/Microbes.h"
#include "Game/Scripts/Effects/IdleSound.h"
#include "Game/Scripts/Effects/Motions.h"
#include "Game/Scripts/FingerTip/TapGuide.h"
#include "engine/drawing/Effects.h"

namespace Tavimor::TreatingLungInfection {

class MicrobeMover : public Dravellis::MicrobeMover {
  SCENE(MicrobeMover, Dravellis::MicrobeMover)
};

// A microbe on the lungs. The first tap shakes it, the second one makes it vanish.
class LungMicrobe : public Component, public IPointerDown, public IToBeTapped {
  SCENE(LungMicrobe, Component, _shakingController, _mandatoryHitCount, _mover, _microbeAnim,
        _idleAnim, _deadAnim, m_microbeKillClipList, m_microbeIdleClip, Damage)

 public:
  static inline Event<Ref<LungMicrobe>> Killed;  // half a second later its object is switched off
  static inline Event<float> Damaged;            // with the share of a microbe that a tap takes

  void Damage();
  void Reinitialize();  // brings it back to life
  void SetParticles(Ref<Particles> particles) { m_particles = std::move(particles); }
  bool IsToBeTapped() const override { return m_hitTrack < _mandatoryHitCount; }

 private:
  void OnStarted() override { _microbeAnim->Play(_idleAnim); }
  void OnDisabled() override { m_fxTween.Stop(); }
  void OnPointerDown(PointerEvent&) override { Damage(); }
  Routine Tremble();
  Routine Vanish();

  Ref<ShakingTransform> _shakingController;
  int _mandatoryHitCount = 2;
  Ref<MicrobeMover> _mover;
  Ref<Animator> _microbeAnim;
  std::string _idleAnim, _deadAnim;  // its states
  Ref<Doable::Custom::PlayJXTSoundNode> m_microbeKillClipList, m_microbeIdleClip;

  Ref<Particles> m_particles;  // all microbes share them
  int m_hitTrack = 0;          // taps since it appeared
  IdleSound m_fxTween;
};

}  // namespace Tavimor::TreatingLungInfection
