#pragma once

#include "Game/Scripts/DraggDropSystem/DragIndex.h"
#include "Game/Scripts/Items/Item.h"
#include "Game/Scripts/Reaction.h"

// What scenes put on objects that answer a thing's arrival.

namespace DragDropSystem {

class ShakeOnDelivered : public Tavimor::Reaction {
  SCENE(ShakeOnDelivered, Reaction, _dragIndex, _duration, _stenght, _vibrato, Shake)

 public:
  void Shake();

 protected:
  Event<>* Cause() override { return _dragIndex ? &_dragIndex->OnDelivered : nullptr; }
  void React() override { Shake(); }

 private:
  Ref<DragIndex> _dragIndex;
  float _duration = 1;
  Vec3 _stenght{0};  // how far, along each axis
  int _vibrato = 2;  // swings a second
};

// Once.
class SetScaleAfterDelivered : public Tavimor::Reaction {
  SCENE(SetScaleAfterDelivered, Reaction, _drag, _scaleAfterDelivered, SetScale)

 public:
  void SetScale();

 protected:
  Event<>* Cause() override { return _drag ? &_drag->OnDelivered : nullptr; }
  void React() override { SetScale(); }

 private:
  Ref<DragIndex> _drag;
  Vec3 _scaleAfterDelivered{1};
};

// Swells once and comes back.
class ScaleAfterDelivered : public Component {
  SCENE(ScaleAfterDelivered, Component, _dragItem, _forceScale, _duration, Scale)

 public:
  void Scale();

 protected:
  void OnStarted() override;
  void OnDisabled() override;  // for good

 private:
  Ref<DragIndex> _dragItem;  // its own if the scene names none
  float _forceScale = 0.2f;
  float _duration = 0.2f;  // of each way
  Vec2 _startScale{1};
};

// Leaves when an item's step is done.
class MoveWhenItemEndedWork : public Tavimor::Reaction {
  SCENE(MoveWhenItemEndedWork, Reaction, _targetItem, _pointToMove, _duration, _disableAfterMove,
        _delay, Move)

 public:
  void Move();

 protected:
  Event<>* Cause() override { return _targetItem ? &_targetItem->OnEnableNextItem : nullptr; }
  void React() override { Move(); }

 private:
  Ref<Tavimor::Item> _targetItem;
  Ref<Transform> _pointToMove;
  float _duration = 1, _delay = 0;
  bool _disableAfterMove = false;  // its object is switched off when it has arrived
};

// What falls into its trigger begins to fall under its own weight.
class ActivateGravityOnDelivered : public Component, public ITouch {
  SCENE(ActivateGravityOnDelivered, Component)

 protected:
  void OnTouchBegan(Collider& other) override;
};

}  // namespace DragDropSystem
