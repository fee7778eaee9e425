#pragma once

#include "Game/Scripts/Masseur/MasseurItem.h"
#include "Game/Scripts/PimsyHelper/PimsyHelper.h"
#include "Game/Scripts/UI/UIPhonendoZoneSlider.h"
#include "audio/PlayingSound.h"
#include "engine/drawing/Effects.h"

// The bath, and what the child does after it.
namespace Tavimor::Masseur {

// The bath that the second cat brings. It fills while the tub does, and petals fly from it after
// every step.
class Bath : public Component {
  SCENE(Bath, Component, _target, _particleFlowers, _liquids, _heap)

 public:
  void PlaceBath();  // from the cat's paws to its place, once

 private:
  void OnEnabled() override;
  void EnableFlowers() { _particleFlowers->Play(); }
  void EnableLiquid();

  Ref<Transform> _target;
  Ref<Particles> _particleFlowers;
  std::vector<Ref<SceneObject>> _liquids;
  Ref<SceneObject> _heap;  // of foam, before who sits in it
  bool _isStand = false;
};

// Something that flies to the patient, and that the peeking cat thinks of while it isn't used.
class CareItem : public MasseurItem {
  SCENE(CareItem, MasseurItem, bathPoint, _inactionTimer, _pimsyMover)

 public:
  void EnableAction(bool flag) override;

 protected:
  virtual Routine Apply() = 0;
  Tween MoveToPatient() { return MoveTo(transform(), bathPoint->position(), 0.5f); }

  Ref<PimsyHelperInactionTimer> _inactionTimer;

 private:
  void OnDisabled() override { _applying.Stop(); }
  void ClickAction(bool) override;

  Ref<Transform> bathPoint;
  Ref<PimsyMover> _pimsyMover;
  RoutineHandle _applying;
};

// The ointment. Its animator has the trigger Smear.
class Slave : public CareItem {
  SCENE(Slave, CareItem)

 private:
  const char* Voice() const override { return "qm_hosp-27"; }
  Routine Apply() override;
  void Smear();
};

// The towel, the last step. Its animator has the trigger TowelWash.
class Towel : public CareItem {
  SCENE(Towel, CareItem)

 public:
  static inline Event<> OnTowelWash;

  void EnableAction(bool flag) override;

 private:
  const char* Voice() const override { return "qm_hosp-63"; }
  Routine Apply() override;
};

// The massage: the finger rubs around this point until the bar is full.
class Legs : public MasseurItem, public IBeginDrag, public IEndDrag {
  SCENE(Legs, MasseurItem, slider, leftCenterPoint, _trail, _finger, _dottedLines)

 public:
  static inline Event<> OnEndMasseur;

  void EnableAction(bool flag) override;

 private:
  const char* Voice() const override { return "massage-legs"; }
  void OnStarted() override { startPoint = slider->transform().localPosition(); }
  void OnPointerDown(PointerEvent& event) override;
  void OnBeginDrag(PointerEvent&) override;
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent&) override;
  void ShowDottedLines(bool shown);
  Routine ShowFinger();
  Routine Finish();

  Ref<GeneralInspection::UIPhonendoZoneSlider> slider;
  Ref<Transform> leftCenterPoint;  // where the bar is shown; they have the same parent
  Ref<SceneObject> _trail;         // under the finger
  Ref<Finger> _finger;
  std::vector<Ref<SceneObject>> _dottedLines;

  Vec2 startPoint{0};      // of the bar
  float masseurValue = 0;  // 1 is done
  bool _isTouch = false;
  PlayingSound _massage;
};

}  // namespace Tavimor::Masseur
