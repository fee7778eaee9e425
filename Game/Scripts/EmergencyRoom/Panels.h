#pragma once

#include "Game/Scripts/DraggDropSystem/DropSlotsIndexController.h"
#include "Game/Scripts/FingerTip/IHavePrompt.h"
#include "Game/Scripts/Items/Item.h"

// Panels and buttons as steps of a treatment.
namespace Tavimor::EmergencyRoom {

// Counts the tools that are put on the tablet.
class DeliveredItemControllerTablet : public DragDropSystem::DropSlotsIndexController {
  SCENE(DeliveredItemControllerTablet, DropSlotsIndexController)
};

// Closes when everything on it is in its place.
class PanelEmergencyRoom : public Item {
  SCENE(PanelEmergencyRoom, Item, _dropSlotsIndexController)

 public:
  void EnableAction(bool flag) override;
  void Action() override;

 private:
  Ref<DragDropSystem::DropSlotsIndexController> _dropSlotsIndexController;
};

// Stands twice among the steps: it opens at its first turn, and closes at its second.
class Panel : public Item {
  SCENE(Panel, Item, _durationScale)

 public:
  void EnableAction(bool flag) override;
  virtual void ShowPanel();
  virtual void HidePanel();

 protected:
  void OnStarted() override { _startValue = transform().localScale(); }

  bool _isOpened = false;

 private:
  Vec3 _startValue{1};  // its scale while it is closed
  float _durationScale = 0.5f;
};

// No room uses it yet.
class ScalePanel : public Panel {
  SCENE(ScalePanel, Panel)
};

// The same, always within 0.3 seconds.
class MovePanel : public Panel {
  SCENE(MovePanel, Panel)

 public:
  void EnableAction(bool flag) override;
  void ShowPanel() override;
  void HidePanel() override;
};

// One tap ends its step; a second later something else stands in its place. No room uses it yet.
class ButtonSplinter : public Item, public IPointerClick, public IHavePrompt {
  SCENE(ButtonSplinter, Item, _patch)

 public:
  void EnableAction(bool flag) override;

 protected:
  void OnPointerClick(PointerEvent&) override;

 private:
  Routine GiveWay();

  Ref<SceneObject> _patch;
  bool _isUsed = false;
};

// A lid that shakes when it is tapped, until it comes off. No room uses it yet.
class CreamTubeLid : public Component, public IPointerDown, public IPointerClick {
  SCENE(CreamTubeLid, Component, _numberLidTap, _lidIsOpened)

 protected:
  void OnPointerDown(PointerEvent&) override;
  void OnPointerClick(PointerEvent&) override;

 private:
  int _numberLidTap = 3;  // presses that it still withstands
  Event<> _lidIsOpened;
};

}  // namespace Tavimor::EmergencyRoom
