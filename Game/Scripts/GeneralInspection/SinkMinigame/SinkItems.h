#pragma once

#include "Game/Scripts/GeneralInspection/SinkMinigame/SinkminigameController.h"
#include "Game/Scripts/GeneralInspection/SinkMinigame/Taps.h"
#include "engine/drawing/Effects.h"

namespace Tavimor::GeneralInspection {

// The first step: it is put into the sink, and fills while a handle is open.
class Bowl : public SinkItemsBase, public LatePrompt {
  SCENE(Bowl, SinkItemsBase, waterInBowl, handlesController, _inactionTimer, _pimsyMover)

 public:
  static inline Event<> OnBowlPlaceInBath;  // only if it was brought all the way to its outline
  static inline Event<> OnBowlFull;

  void EnableAction(bool flag) override;

 protected:
  void OnEnabled() override;
  void OnFrame() override;
  void Land(Arrival how) override { StartRoutine(Settle(how)); }

 private:
  Routine Settle(Arrival how);
  void FillBowl();

  Ref<Transform> waterInBowl;  // rises to a height of 0.5
  Ref<TapHandlesController> handlesController;
  Ref<PimsyHelperInactionTimer> _inactionTimer;
  Ref<PimsyMover> _pimsyMover;
  bool isBowlInBath = false, isBowlFilled = false;
  bool isHelperActive = false;  // the finger has been sent to the tap, which is done once
};

// An ice cube. It hops into the bowl, and floats there.
class Ice : public SinkItemsBase {
  SCENE(Ice, SinkItemsBase, _splash, _inactionTimer, SetInteraction)

 public:
  Event<> OnPutIce;  // it has landed

  void EnableAction(bool flag) override { isInteractive = isEnabled = flag; }
  void SetInteraction(bool flag) { isInteractive = flag; }
  bool InBath() const { return _inBath; }
  void Rock(int legs);  // to one side and back; kEndless
  void Calm();

 protected:
  void OnPointerDown(PointerEvent& event) override;
  void Land(Arrival) override { StartRoutine(PlaceIce()); }

 private:
  Routine PlaceIce();

  Ref<Animator> _splash;  // has the trigger Splash
  Ref<PimsyHelperInactionTimer> _inactionTimer;
  Vec2 startPos{0};  // where it floats
  bool _inBath = false;
  Tween tweenRocking;
};

// The second step: done when all its cubes are in the bowl.
class IceHolder : public SinkItemsBase, public IHavePrompt {
  SCENE(IceHolder, SinkItemsBase, _ices, _inactionTimer)

 public:
  void EnableAction(bool flag) override;

 protected:
  void OnEnabled() override;

 private:
  void CubeHasLanded();
  Ref<Ice> NextCube() const;  // none when all are in the bowl

  std::vector<Ref<Ice>> _ices;
  Ref<PimsyHelperInactionTimer> _inactionTimer;
};

// The ice water. A finger that stirs it rocks the cubes.
class LiquidBowl : public Component, public IBeginDrag, public IDrag, public IEndDrag {
  SCENE(LiquidBowl, Component, ices, isInteractible, EnableAction)

 public:
  void EnableAction() { isInteractible = true; }
  void IcesRocking(int legs);

  bool isInteractible = false;

 protected:
  void OnBeginDrag(PointerEvent&) override;
  void OnDrag(PointerEvent&) override {}
  void OnEndDrag(PointerEvent&) override;

 private:
  std::vector<Ref<Ice>> ices;
};

// The last step: it is dipped into the ice water and laid on the plate.
class Towel : public SinkItemsBase, public IHavePrompt {
  SCENE(Towel, SinkItemsBase, waterParicle, liquidBowl, plate, _inactionTimer, _pimsyMover)

 public:
  void EnableAction(bool flag) override;

 protected:
  void Land(Arrival) override { StartRoutine(PlaceBath()); }

 private:
  Routine PlaceBath();

  Ref<Particles> waterParicle;
  Ref<LiquidBowl> liquidBowl;
  Ref<Transform> plate;
  Ref<PimsyHelperInactionTimer> _inactionTimer;
  Ref<PimsyMover> _pimsyMover;
};

}  // namespace Tavimor::GeneralInspection
