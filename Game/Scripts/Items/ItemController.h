#pragma once

#include "Game/Scripts/Items/Item.h"

namespace Tavimor {

// Leads through the steps of a treatment, one after another. The first one must be active in the
// scene; the others are switched on when it is their turn. Switched off, it stops for good.
class ItemController : public Component {
  SCENE(ItemController, Component, _items)

 public:
  static inline Event<> AllItemEndedWork;  // the last step of any controller is done

 protected:
  void OnStarted() override { Begin(); }
  void Begin();
  virtual void NextItem();
  virtual void AllItemEnded() { AllItemEndedWork(); }

  std::vector<Ref<Item>> _items;
  Ref<Item> _currentItem;
  int _indexCurrentItem = 0;

 private:
  void MakeCurrent(Ref<Item> item);
};

}  // namespace Tavimor
