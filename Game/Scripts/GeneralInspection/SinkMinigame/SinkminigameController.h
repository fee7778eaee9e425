#pragma once

#include "Game/Scripts/GeneralInspection/Handling.h"
#include "engine/physics/Physics.h"

namespace Tavimor::GeneralInspection {

// One step at the sink. It pulses when it is its turn; dragged, it shows its outline, and wherever
// it is let go it takes its place there.
class SinkItemsBase : public FeverThing, public IPointerUp, public ITouch {
  SCENE(SinkItemsBase, FeverThing, _silhuette, CompleteAction)

 public:
  static inline Event<> OnEnableNextSinkItem;  // the current step is done

  void CompleteAction() { OnEnableNextSinkItem(); }

 protected:
  enum class Arrival { LetGo, TouchedOutline };

  void OnPointerUp(PointerEvent&) override { Release(Arrival::LetGo); }
  void OnTouchBegan(Collider& other) override;
  void ClickAction() override;
  Ref<Transform> Outline() const override { return _silhuette; }
  virtual void Land(Arrival) {}  // it is out of the child's hands

  Maybe<Transform> _silhuette;

 private:
  void Release(Arrival how);
};

// The game in which a towel is cooled in ice water. It is played where its object lies, as long as
// that is active.
class SinkminigameController : public Component {
  SCENE(SinkminigameController, Component, _sinkObjects)

 public:
  static inline Event<> OnEnableSinkMinigame;
  static inline Event<> OnCompleteSinkMinigame;  // its object is inactive by then

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void EnableNextMasseurItem();
  Routine DisableMinigame();

  std::vector<Ref<SinkItemsBase>> _sinkObjects;  // the steps, in order
  size_t _currentSinkItem = 0;
};

}  // namespace Tavimor::GeneralInspection
