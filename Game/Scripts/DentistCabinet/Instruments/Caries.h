#pragma once

#include "Game/Scripts/DentistCabinet/Instruments/DrawingSprite.h"
#include "Game/Scripts/DentistCabinet/Instruments/Instrument.h"

// A hole in a tooth takes three steps: the drill, the filling, and the lamp that hardens it.
namespace Dravellis::DentistCabinet {

// One piece that the drill grinds away; its particles are a template.
class CariesZone : public WornZone {
  SCENE(CariesZone, WornZone)

 public:
  static inline Event<CariesZone&, float> Crushed;  // the share of its health that it has lost

 private:
  void OnWorn(float share) override { Crushed(*this, share); }
  float Vanish() override;
};

enum class CariesState { Normal, Caries, Seal, UFLIght };  // Seal and UFLIght: what it waits for

class Caries : public Component {
  SCENE(Caries, Component, m_caries, m_dottedLine, m_dentalFilling, m_seal, m_blocker,
        m_cariesZones, m_particle, m_scaleNodeHelper, OnCariesHelper)

 public:
  static Ref<Caries> OfVisit();  // may be none

  Event<> OnFinishedTask;  // the seal is hard

  const std::vector<Ref<CariesZone>>& CariesZones() const { return m_cariesZones; }
  CariesState state() const { return m_cariesState; }
  void OnCariesZoneFinished();  // all of them
  void OnCariesHelper();        // shows where to paint

 private:
  void OnCreated() override;
  void OnFilled();
  void OnSealed();

  Ref<SceneObject> m_caries, m_dottedLine, m_blocker;
  Ref<DrawingSprite> m_dentalFilling, m_seal;
  std::vector<Ref<CariesZone>> m_cariesZones;
  Ref<Particles> m_particle;
  Ref<Doable::DoableNode> m_scaleNodeHelper;
  CariesState m_cariesState = CariesState::Normal;
};

// The tooth from near, with one of its possible holes. It goes when that is sealed.
class CariesTask : public Component {
  SCENE(CariesTask, Component, m_cariesList)

 public:
  static inline Event<> OnCariesTaskStarted;  // it has chosen

  const Ref<Caries>& caries() const { return m_caries; }  // none if there was no choice

 private:
  void OnStarted() override;
  void Hide();

  std::vector<Ref<Caries>> m_cariesList;  // all hidden
  Ref<Caries> m_caries;
};

class Drill : public WearingInstrument {
  SCENE(Drill, WearingInstrument, m_particles, m_drillClip, StopBoring)

 public:
  void StopBoring() { StopSound(); }

 private:
  Ref<WornZone> ZoneOf(const Collider& other) const override { return other.Get<CariesZone>(); }
  void SetWorking(bool working) override;

  Ref<Particles> m_particles;
  std::string m_drillClip;
};

// Paints the pictures that carry its tag, while its head is over them.
class PaintingTool : public Instrument {
  SCENE(PaintingTool, Instrument, m_headCollider, m_anim)

 public:
  Event<> OnFinishedTask;  // a picture is complete

 protected:
  struct Work {
    std::string tag, animation, sound;
  };
  virtual Work work() const = 0;

 private:
  void OnCreated() override;
  Ref<DrawingSprite> DrawingOf(const Collider& other) const;  // none if it isn't for this tool
  void OnHeadOver(Collider& other);
  void OnHeadLeft(Collider& other);
  void OnDrawed() { OnFinishedTask(); }

  Ref<Physics2DCallbackProvider> m_headCollider;
  Ref<Animator> m_anim;
};

class SealingTool : public PaintingTool {
  SCENE(SealingTool, PaintingTool, m_sealingTag, m_sealClip)

  Work work() const override { return {m_sealingTag, "Filling", m_sealClip}; }

  std::string m_sealingTag, m_sealClip;
};

class UFLight : public PaintingTool {
  SCENE(UFLight, PaintingTool, m_UFLightTag, m_UFLightClip)

  Work work() const override { return {m_UFLightTag, "Ultra", m_UFLightClip}; }

  std::string m_UFLightTag, m_UFLightClip;
};

// Can be carried about, and does nothing. No room uses it yet.
class SealProbe : public DraggableItem2D {
  SCENE(SealProbe, DraggableItem2D)
};

}  // namespace Dravellis::DentistCabinet
