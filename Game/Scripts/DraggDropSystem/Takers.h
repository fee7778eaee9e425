#pragma once

#include "Game/Scripts/DraggDropSystem/DragIndex.h"
#include "engine/physics/Physics.h"

namespace DragDropSystem {

// Gives whatever is dragged in the next one of its places. No room uses it yet.
class DropSlotPoints : public Component, public ITouch {
  SCENE(DropSlotPoints, Component, _points, ItemDelivered, AllItemDelivered)

 public:
  Event<> ItemDelivered, AllItemDelivered;
  void SetItemOnSlot(IDraggableObject& item);

 protected:
  void OnTouchBegan(Collider& other) override;

 private:
  std::vector<Ref<Transform>> _points;  // in the order in which they are filled
  size_t _indexCurrentPoint = 0;
};

// What tweezers can catch.
struct ICanBeTaken {
  virtual ~ICanBeTaken() = default;
  virtual void Taken(Transform& point, float durationMove) = 0;
};

// A tool that catches the first thing it touches, and holds it.
class Taker : public Component, public ITouch {
  SCENE(Taker, Component, _pointTakedItem, _canTake, _spriteRenderer)

 public:
  const Ref<ICanBeTaken>& GetCurrentItem() const { return _currentItem; }
  const Ref<Transform>& PointTakedItem() const { return _pointTakedItem; }
  int SortingOrder() const { return _sortingOrder; }  // the tool's, for what it holds

 protected:
  void OnStarted() override;
  void OnTouchBegan(Collider& other) override;

 private:
  Maybe<Transform> _pointTakedItem;       // its own if the scene names none
  Maybe<SpriteRenderer> _spriteRenderer;  // likewise
  bool _canTake = true;
  Ref<ICanBeTaken> _currentItem;
  int _sortingOrder = 0;
};

}  // namespace DragDropSystem
