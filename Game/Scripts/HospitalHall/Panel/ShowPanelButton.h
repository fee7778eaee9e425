#pragma once

#include "Game/Scripts/HospitalHall/Interaction/RaycastOutput.h"

namespace Tavimor::HospitalHall {

// Shows and hides the row of patients, and rises over it, so that it covers none of them. It can't
// be pressed while that moves. The row also goes when a patient has been taken out of it. Small
// children pull the row up by it.
class ShowPanelButton : public HallButton, public IPointerClick, public IClickWhenCarried {
  SCENE(ShowPanelButton, InteractiveObject, _arrow, _rise, ShowPanel, HidePanel, RepositionPatients,
        OnStartTutorial)

 public:
  static inline Event<> OnClick, OnShowPanel, OnHidePanel;
  Event<> OnStartTutorial;  // in the tutorial's hall, in place of becoming touchable after a move

  bool isShowPanel() const { return _isShowPanel; }
  void ShowPanel();
  void HidePanel();  // in the tutorial's hall the button then switches itself off
  void RepositionPatients() { OnClick(); }

 private:
  void OnStarted() override;
  void OnPointerClick(PointerEvent&) override;
  void MakeInteractive();
  void SetShown(bool shown);
  Routine HideOnceFree();  // of the hall's lock

  Ref<Transform> _arrow;  // turns to where the row will go
  float _rise = 0;        // while the row is shown
  float _lowY = 0;        // while it is not
  bool _isShowPanel = false;
};

// The hall above the row while that is shown: a tap there hides it.
class ClosingPanelArea : public Component, public ITapped {
  SCENE(ClosingPanelArea, Component)

 public:
  static inline Event<> OnClick;

  void EnableCollider() { Get<Collider>()->SetEnabled(true); }
  void DisableCollider() { Get<Collider>()->SetEnabled(false); }

 private:
  void OnStarted() override;
  bool OnTapped(Vec2 point) override;
};

}  // namespace Tavimor::HospitalHall
