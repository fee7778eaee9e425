#pragma once

#include "Game/Scripts/DentistCabinet/Instruments/Instrument.h"

namespace Dravellis::DentistCabinet {

// Comes off when it has been scrubbed enough: its health is a length in world units.
class CleanableItem : public Component {
  SCENE(CleanableItem, Component, removed, m_requiredSpeed, m_health, m_finishAnimationNode,
        m_finishedSound, m_enterSound, m_exitSound, Disable)

 public:
  Event<> removed;

  void OnEnter() { PlayEffect(m_enterSound); }
  void OnStay(Vec2 movement);
  void OnExit() { PlayEffect(m_exitSound); }
  void Disable() { object().SetActive(false); }
  bool isFinished() const { return !m_health->isAlive(); }

 protected:
  void OnEnabled() override { Hear(m_health->killed, {this, &CleanableItem::OnKilled}); }

 private:
  void OnKilled();

  float m_requiredSpeed = 0.1f;  // world units a frame; what is slower doesn't count
  Ref<Health> m_health;
  Ref<Doable::DoableNode> m_finishAnimationNode;
  std::string m_finishedSound, m_enterSound, m_exitSound;
};

// A bit of food on a tooth.
class GarbageItem : public CleanableItem {
  SCENE(GarbageItem, CleanableItem, m_bindedTooth)

 public:
  const Ref<PatientTooth>& bindedTooth() const { return m_bindedTooth; }

 private:
  Ref<PatientTooth> m_bindedTooth;
};

// No room uses it yet.
class CariesItem : public CleanableItem {
  SCENE(CariesItem, CleanableItem)
};

// Scrubs bits of food off with one of its two heads; a tap turns it over.
class Probe : public Instrument {
  SCENE(Probe, Instrument, m_topHeadProvider, m_bottomHeadProvider, m_flipTime, m_flipParams,
        m_topParticles, m_bottomParticles, m_flipSound)

 public:
  bool isFlipped() const { return m_flipped; }  // the bottom head works

 private:
  void OnCreated() override;
  void OnPicked() override { m_touchStarted = false; }
  void OnReleased() override;
  void OnHeadEntered(Collider& other);
  void OnHeadLeft(Collider& other);
  void Scrub();
  void TurnOver();
  Physics2DCallbackProvider& head() const {
    return *(m_flipped ? m_bottomHeadProvider : m_topHeadProvider);
  }
  Particles& particles() const { return *(m_flipped ? m_bottomParticles : m_topParticles); }
  void ListenToHead();

  Ref<Physics2DCallbackProvider> m_topHeadProvider, m_bottomHeadProvider;
  float m_flipTime = 0.5f;
  TweenParams m_flipParams;
  Ref<Particles> m_topParticles, m_bottomParticles;
  std::string m_flipSound;

  std::vector<Ref<GarbageItem>> m_enteredItems;
  bool m_touchStarted = false;  // pressed, and not dragged so far
  bool m_flipped = false;
  Tween m_rotateTween;
};

}  // namespace Dravellis::DentistCabinet
