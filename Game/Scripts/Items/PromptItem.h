#pragma once

#include "Game/Scripts/FingerTip/IHavePrompt.h"
#include "Game/Scripts/Items/Item.h"

namespace Tavimor {

// A step that the hint finger points at when it is its turn, until the child uses it.
class PromptItem : public Item, public IHavePrompt {
  SCENE(PromptItem, Item)

 public:
  void EnableAction(bool flag) override {
    Item::EnableAction(flag);
    if (flag) StartPrompt(*this);
  }
  void Action() override {
    Item::Action();
    StopShowPrompt();
  }
};

}  // namespace Tavimor
