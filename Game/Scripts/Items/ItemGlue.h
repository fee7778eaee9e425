#pragma once

#include "Game/Scripts/DraggDropSystem/BaseDraggable.h"
#include "Game/Scripts/DraggDropSystem/DropSlotsIndexController.h"
#include "Game/Scripts/Items/ItemController.h"
#include "Game/Scripts/Reaction.h"
#include "Game/Scripts/UI/MiniGamePanel.h"

// What scenes put beside their steps, panels and slots to tie them together without code.

namespace Tavimor {

class ActivateDropSlotOnEnable : public Component {
  SCENE(ActivateDropSlotOnEnable, Component, _dropSlot)

 protected:
  void OnEnabled() override;

 private:
  Ref<DragDropSystem::DropSlotIndex> _dropSlot;
};

// --- Moves to a point, in seconds ---

class MoveOnEnable : public Component {
  SCENE(MoveOnEnable, Component, _targetPoint, _duration, _delayMove)

 protected:
  void OnEnabled() override;

 private:
  Ref<Transform> _targetPoint;
  float _duration = 1, _delayMove = 0;
};

// When it is the item's turn.
class MoveHandOnItemActivate : public Reaction {
  SCENE(MoveHandOnItemActivate, Reaction, _targetItem, _targetPoint, _duration)

 protected:
  Event<>* Cause() override { return _targetItem ? &_targetItem->OnItemActivated : nullptr; }
  void React() override { MoveTo(transform(), _targetPoint->position(), _duration); }

 private:
  Ref<Item> _targetItem;
  Ref<Transform> _targetPoint;
  float _duration = 1;
};

// When the panel has opened.
class MoveOnPanelActivate : public Reaction {
  SCENE(MoveOnPanelActivate, Reaction, _panel, _targetPoint, _durationMove)

 protected:
  Event<>* Cause() override { return _panel ? &_panel->MiniGamePanelShow : nullptr; }
  void React() override { MoveTo(transform(), _targetPoint->position(), _durationMove); }

 private:
  Ref<MiniGamePanel> _panel;
  Ref<Transform> _targetPoint;
  float _durationMove = 1;
};

// --- Panels; the delays are seconds, also while the game is paused ---

// Starts the steps of a controller that is switched off in the scene.
class ActivateItemControllerOnHidePanel : public Reaction {
  SCENE(ActivateItemControllerOnHidePanel, Reaction, _panel, _itemController)

 protected:
  Event<>* Cause() override { return _panel ? &_panel->MiniGamePanelHide : nullptr; }
  void React() override { _itemController->SetEnabled(true); }

 private:
  Ref<MiniGamePanel> _panel;
  Ref<ItemController> _itemController;
};

class HidePanelOnAllItemsFounded : public Reaction {
  SCENE(HidePanelOnAllItemsFounded, Reaction, _foundController, _panel, _delayHidePanel)

 protected:
  Event<>* Cause() override {
    return _foundController ? &_foundController->AllItemDelivered : nullptr;
  }
  void React() override {
    After(RealSeconds(_delayHidePanel), {_panel.get(), &MiniGamePanel::Hide});
  }

 private:
  Ref<DragDropSystem::DropSlotsIndexController> _foundController;
  Ref<MiniGamePanel> _panel;
  float _delayHidePanel = 0.2f;
};

// When the item's step is done.
class HidePanelOnEnableItem : public Reaction {
  SCENE(HidePanelOnEnableItem, Reaction, _item, _panel, _delayHidePanel)

 protected:
  Event<>* Cause() override { return _item ? &_item->OnEnableNextItem : nullptr; }
  void React() override {
    After(RealSeconds(_delayHidePanel), {_panel.get(), &MiniGamePanel::Hide});
  }

 private:
  Ref<Item> _item;
  Ref<MiniGamePanel> _panel;
  float _delayHidePanel = 0.2f;
};

// When it is the item's turn.
class ShowPanelOnEnableItem : public Reaction {
  SCENE(ShowPanelOnEnableItem, Reaction, _item, _panel, _delayShowPanel)

 protected:
  Event<>* Cause() override { return _item ? &_item->OnItemActivated : nullptr; }
  void React() override {
    After(RealSeconds(_delayShowPanel), {_panel.get(), &MiniGamePanel::Show});
  }

 private:
  Ref<Item> _item;
  Ref<MiniGamePanel> _panel;
  float _delayShowPanel = 0.2f;
};

// Takes a thing that is dragged over a border out of the hand and puts it back inside.
class FringeDrag : public Component {
  SCENE(FringeDrag, Component, _drag, _leftBorder, _rightBorder, _upBorder, _downBorder)

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void CheckBorders();
  void LetGo();

  Ref<DragDropSystem::SimpleDrag> _drag;
  Ref<Transform> _leftBorder, _rightBorder, _upBorder, _downBorder;  // those that there are
  bool _dropped = false;                                             // and the finger is still down
};

}  // namespace Tavimor
