#pragma once

#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/GeneralInspection/ObjectsOnTray/ObjectOnTray.h"
#include "engine/drawing/Effects.h"
#include "engine/physics/Physics.h"

namespace Tavimor::GeneralInspection {

// Tapped, let go or touched by anything, it goes to the patient, who drinks.
class GlassOfWater : public ObjectOnTray, public IPointerUp, public ITouch {
  SCENE(GlassOfWater, ObjectOnTray, _characterSelector, _emptyGlass)

 public:
  void EnableAction(bool flagEnabled) override;

 protected:
  void OnPointerUp(PointerEvent&) override { ClickAction(); }
  void OnTouchBegan(Collider&) override { ClickAction(); }
  void ClickAction() override;

 private:
  void GiveWater();
  void HasDrunk();

  Ref<CharacterSelector> _characterSelector;
  std::shared_ptr<Picture> _emptyGlass;  // as it comes back
};

// The pack of tablets goes to the patient, and a pill hops from it into the mouth.
class Tablet : public ObjectOnTray, public IPointerUp, public ITouch {
  SCENE(Tablet, ObjectOnTray, pill, pillTarget, _openPack)

 public:
  void EnableAction(bool flagEnabled) override;

 protected:
  void OnPointerUp(PointerEvent&) override { HandOver(); }
  void OnTouchBegan(Collider&) override { HandOver(); }
  void ClickAction() override;

 private:
  void HandOver();
  Routine GivePill();

  Ref<Transform> pill;                 // hidden until then
  Ref<Transform> pillTarget;           // the mouth
  std::shared_ptr<Picture> _openPack;  // without that pill
};

// Its first touch leads to the sink. Once it is wet, the next one wipes the patient.
class TowelOnTray : public ObjectOnTray, public IBeginDrag, public IPointerUp {
  SCENE(TowelOnTray, ObjectOnTray, _sinkMinigame, _waterParticle)

 public:
  static inline Event<> OnStartSmear, OnCompleteSmear;

  void EnableAction(bool flagEnabled) override;

 protected:
  void OnEnabled() override;
  void OnBeginDrag(PointerEvent&) override;
  void OnDrag(PointerEvent&) override {}
  void OnPointerUp(PointerEvent&) override;
  void ClickAction() override;

 private:
  void CompleteSinkMinigame();
  Routine SmearPatient();

  Ref<SceneObject> _sinkMinigame;
  Ref<Particles> _waterParticle;
  bool _isCompleteMinigame = false;
};

}  // namespace Tavimor::GeneralInspection
