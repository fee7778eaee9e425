#include "Game/Scripts/Items/ItemController.h"

#include "Game/Scripts/TaskLine.h"

namespace Tavimor {

void ItemController::Begin() {
  if (_items.empty()) return LogError(Describe(), ": there are no steps");
  _indexCurrentItem = 0;
  MakeCurrent(_items.front());
}

void ItemController::NextItem() {
  _currentItem->EnableAction(false);
  _currentItem->OnEnableNextItem -= {this, &ItemController::NextItem};
  if (_indexCurrentItem + 1 >= static_cast<int>(_items.size())) return AllItemEnded();

  const Ref<Item> next = _items[++_indexCurrentItem];
  next->object().SetActive(true);
  next->SetEnabled(true);
  MakeCurrent(next);
}

void ItemController::MakeCurrent(Ref<Item> item) {
  _currentItem = item;
  TaskLine::Forget();
  item->EnableAction(true);
  Hear(item->OnEnableNextItem, {this, &ItemController::NextItem});
}

}  // namespace Tavimor
