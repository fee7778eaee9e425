#pragma once

#include "Game/Scripts/Infection/Kinds.h"
#include "audio/AudioController.h"

namespace Tavimor::Infection {

// Whatever is dragged from the table.
class ItemOnTray : public Component,
                   public IPointerDown,
                   public IBeginDrag,
                   public IDrag,
                   public IPointerUp,
                   public IPointerClick,
                   public IEndDrag {
  SCENE(ItemOnTray, Component)

 protected:
  void OnPointerDown(PointerEvent&) override { AudioController::PlaySound("Click"); }
  void OnBeginDrag(PointerEvent&) override {}
  void OnDrag(PointerEvent&) override {}
  void OnPointerUp(PointerEvent&) override {}
  void OnPointerClick(PointerEvent&) override {}
  void OnEndDrag(PointerEvent&) override {}

  void SetOrder(int order) { Get<SortingGroup>()->SetOrder(order); }
};

}  // namespace Tavimor::Infection
