#pragma once

#include "Game/Scripts/DraggDropSystem/BaseDraggable.h"
#include "Game/Scripts/DraggDropSystem/DropSlotsIndexController.h"
#include "Game/Scripts/Items/ItemController.h"
#include "Game/Scripts/UI/MiniGamePanel.h"

// What scenes put beside their steps, panels and slots to tie them together without code.

namespace Tavimor {

// No room uses it yet.
class ActivateDropSlotOnEnable : public Component {
  SCENE(ActivateDropSlotOnEnable, Component, _dropSlot)

 protected:
  void OnEnabled() override;

 private:
  Ref<DragDropSystem::DropSlotIndex> _dropSlot;
};

// --- Moves to a point, in seconds ---

// No room uses it yet.
class MoveOnEnable : public Component {
  SCENE(MoveOnEnable, Component, _targetPoint, _duration, _delayMove)

 protected:
  void OnEnabled() override;

 private:
  Ref<Transform> _targetPoint;
  float _duration = 1, _delayMove = 0;
};

// When it is the item's turn. No room uses it yet.
class MoveHandOnItemActivate : public Component {
  SCENE(MoveHandOnItemActivate, Component, _targetItem, _targetPoint, _duration)

 protected:
  void OnEnabled() override {
    if (_targetItem) Hear(_targetItem->OnItemActivated, {this, &MoveHandOnItemActivate::Move});
  }

 private:
  void Move() { MoveTo(transform(), _targetPoint->position(), _duration); }

  Ref<Item> _targetItem;
  Ref<Transform> _targetPoint;
  float _duration = 1;
};

// When the panel has opened. No room uses it yet.
class MoveOnPanelActivate : public Component {
  SCENE(MoveOnPanelActivate, Component, _panel, _targetPoint, _durationMove)

 protected:
  void OnEnabled() override {
    if (_panel) Hear(_panel->MiniGamePanelShow, {this, &MoveOnPanelActivate::Move});
  }

 private:
  void Move() { MoveTo(transform(), _targetPoint->position(), _durationMove); }

  Ref<MiniGamePanel> _panel;
  Ref<Transform> _targetPoint;
  float _durationMove = 1;
};

// --- Panels; the delays are seconds, also while the game is paused ---

// Starts the steps of a controller that is switched off in the scene. No room uses it yet.
class ActivateItemControllerOnHidePanel : public Component {
  SCENE(ActivateItemControllerOnHidePanel, Component, _panel, _itemController)

 protected:
  void OnEnabled() override {
    if (_panel) {
      Hear(_panel->MiniGamePanelHide, {this, &ActivateItemControllerOnHidePanel::StartSteps});
    }
  }

 private:
  void StartSteps() { _itemController->SetEnabled(true); }

  Ref<MiniGamePanel> _panel;
  Ref<ItemController> _itemController;
};

// No room uses it yet.
class HidePanelOnAllItemsFounded : public Component {
  SCENE(HidePanelOnAllItemsFounded, Component, _foundController, _panel, _delayHidePanel)

 protected:
  void OnEnabled() override {
    if (_foundController) {
      Hear(_foundController->AllItemDelivered, {this, &HidePanelOnAllItemsFounded::HidePanel});
    }
  }

 private:
  void HidePanel() { After(RealSeconds(_delayHidePanel), {_panel.get(), &MiniGamePanel::Hide}); }

  Ref<DragDropSystem::DropSlotsIndexController> _foundController;
  Ref<MiniGamePanel> _panel;
  float _delayHidePanel = 0.2f;
};

// When the item's step is done. No room uses it yet.
class HidePanelOnEnableItem : public Component {
  SCENE(HidePanelOnEnableItem, Component, _item, _panel, _delayHidePanel)

 protected:
  void OnEnabled() override {
    if (_item) Hear(_item->OnEnableNextItem, {this, &HidePanelOnEnableItem::HidePanel});
  }

 private:
  void HidePanel() { After(RealSeconds(_delayHidePanel), {_panel.get(), &MiniGamePanel::Hide}); }

  Ref<Item> _item;
  Ref<MiniGamePanel> _panel;
  float _delayHidePanel = 0.2f;
};

// When it is the item's turn. No room uses it yet.
class ShowPanelOnEnableItem : public Component {
  SCENE(ShowPanelOnEnableItem, Component, _item, _panel, _delayShowPanel)

 protected:
  void OnEnabled() override {
    if (_item) Hear(_item->OnItemActivated, {this, &ShowPanelOnEnableItem::ShowPanel});
  }

 private:
  void ShowPanel() { After(RealSeconds(_delayShowPanel), {_panel.get(), &MiniGamePanel::Show}); }

  Ref<Item> _item;
  Ref<MiniGamePanel> _panel;
  float _delayShowPanel = 0.2f;
};

// Takes a thing that is dragged over a border out of the hand and puts it back inside.
// No room uses it yet.
class FringeDrag : public Component {
  SCENE(FringeDrag, Component, _drag, _leftBorder, _rightBorder, _upBorder, _downBorder)

 protected:
  void OnEnabled() override;
  void OnDisabled() override { LetGo(); }

 private:
  void CheckBorders();
  void LetGo();

  Ref<DragDropSystem::SimpleDrag> _drag;
  Maybe<Transform> _leftBorder, _rightBorder, _upBorder, _downBorder;
  bool _dropped = false;  // and the finger is still down
};

}  // namespace Tavimor
