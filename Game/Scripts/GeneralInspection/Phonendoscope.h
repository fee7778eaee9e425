#pragma once

#include "Game/Scripts/FingerTip/PromptWay.h"
#include "Game/Scripts/GeneralInspection/MainInspectionInstruments.h"

namespace Tavimor::GeneralInspection {

// The phonendoscope on its hook. Its first tap or drag begins the listening.
class PhonendoscopeOnTheWall : public MainInspectionInstruments, public IDrag {
  SCENE(PhonendoscopeOnTheWall, MainInspectionInstruments)

 public:
  static inline Event<> OnPhonendoscopeOnTheWallClick;

 protected:
  void OnEnabled() override;
  void OnDrag(PointerEvent&) override;
  void ClickAction(bool) override;

 private:
  void SetStartScale() { ScaleTo(transform(), 1, 0.3f); }

  bool _isInteractive = true;
};

// The phonendoscope that the child listens with. It trails the finger, and hovers when it is let
// go.
class Phonendoscope : public MainInspectionInstruments,
                      public IPointerDown,
                      public IDrag,
                      public IPointerUp,
                      public Prompt::IHavePlace {
  SCENE(Phonendoscope, MainInspectionInstruments, _phonedoTarget, phonendoscopeRoot, OnUp, OnDown,
        OnEnablePhonedo, OnDisablePhonedo, isInteractible, SetInteractible, MoveDown)

 public:
  Event<> OnUp, OnDown;
  Event<> OnEnablePhonedo;      // it rises
  Event<> OnDisablePhonedo;     // the listening is complete
  bool isInteractible = false;  // it follows the finger

  void SetInteractible(bool flag) { isInteractible = flag; }
  bool IsNearByTarget() const;            // it is at the finger that drags it
  void MoveDown();                        // out of sight
  Ref<Transform> Place() const override;  // the spot that shines

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnFrame() override;
  void OnPointerDown(PointerEvent&) override;
  void OnDrag(PointerEvent& event) override { target = event.world(); }
  void OnPointerUp(PointerEvent&) override;

 private:
  void MoveUp() { StartRoutine(MovingUp()); }
  Routine MovingUp();
  void Hover(Ease ease);
  void GetRezultsPhonedoProcess(bool flag) { isRezultInspection = flag; }
  void CompletePhonedoProcess();

  Ref<Transform> _phonedoTarget;           // where it hovers: outside every zone
  Ref<Transform> phonendoscopeRoot;        // goes down at the end
  std::optional<Vec3> target;              // the finger that drags it
  std::optional<bool> isRezultInspection;  // once all zones are heard
  Tween _flight;
};

}  // namespace Tavimor::GeneralInspection
