#pragma once

#include "Game/Scripts/GeneralInspection/Handling.h"

namespace Tavimor::GeneralInspection {

// One step at the sink. It pulses when it is its turn; dragged, it shows its outline, and wherever
// it is let go it takes its place there.
class SinkItemsBase : public Component,
                      public IPointerDown,
                      public IDrag,
                      public IPointerUp,
                      public IPointerClick,
                      public ITouch {
  SCENE(SinkItemsBase, Component, _silhuette, duration, ScalingToStartValue, CompleteAction)

 public:
  static inline Event<> OnEnableNextSinkItem;  // the current step is done

  virtual void EnableAction(bool flag);
  void ScalingToStartValue() { ScaleTo(transform(), 1, duration); }
  void CompleteAction() { OnEnableNextSinkItem(); }

 protected:
  enum class Arrival { LetGo, TouchedOutline };

  void OnEnabled() override { _grip.Remember(*this); }
  void OnPointerDown(PointerEvent&) override;
  void OnDrag(PointerEvent& event) override;
  void OnPointerUp(PointerEvent&) override { Release(Arrival::LetGo); }
  void OnPointerClick(PointerEvent&) override;
  void OnTouchBegan(Collider& other) override;
  void ClickAction(bool playDropSound);
  virtual void Place(Arrival) {}  // it is out of the child's hands

  Ref<Transform> _silhuette;   // may be none for a step that is not dragged itself
  bool isInteractive = false;  // it can be taken
  bool isEnabled = false;      // it is its turn
  Grip _grip;

 private:
  void Release(Arrival how);

  float duration = 1;  // of growing, and of shrinking back
  Tween tweenScale;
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
