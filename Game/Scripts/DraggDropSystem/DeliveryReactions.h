#pragma once

#include "Game/Scripts/DraggDropSystem/DragIndex.h"
#include "Game/Scripts/Items/Item.h"
#include "engine/physics/Physics.h"

// What scenes put on objects that answer a thing's arrival.

namespace DragDropSystem {

// No room uses it yet.
class ShakeOnDelivered : public Component {
  SCENE(ShakeOnDelivered, Component, _dragIndex, _duration, _stenght, _vibrato, Shake)

 public:
  void Shake();

 protected:
  void OnEnabled() override;

 private:
  Ref<DragIndex> _dragIndex;
  float _duration = 1;
  Vec3 _stenght{0};  // how far, along each axis
  int _vibrato = 2;  // swings a second
};

// Changes to another size, for good, when the thing has arrived.
class SetScaleAfterDelivered : public Component {
  SCENE(SetScaleAfterDelivered, Component, _drag, _scaleAfterDelivered, SetScale)

 public:
  void SetScale();

 protected:
  void OnEnabled() override;

 private:
  Ref<DragIndex> _drag;
  Vec3 _scaleAfterDelivered{1};
};

// Swells once and comes back. Once it has been switched off it stays still. No room uses it yet.
class ScaleAfterDelivered : public Component {
  SCENE(ScaleAfterDelivered, Component, _dragItem, _forceScale, _duration, Scale)

 public:
  void Scale();

 protected:
  void OnStarted() override;

 private:
  Maybe<DragIndex> _dragItem;  // its own if the scene names none
  float _forceScale = 0.2f;
  float _duration = 0.2f;  // of each way
  Vec2 _startScale{1};
};

// Glides away to a point when an item's step is done.
class MoveWhenItemEndedWork : public Component {
  SCENE(MoveWhenItemEndedWork, Component, _targetItem, _pointToMove, _duration, _disableAfterMove,
        _delay, Move)

 public:
  void Move();

 protected:
  void OnEnabled() override;

 private:
  Ref<Tavimor::Item> _targetItem;
  Ref<Transform> _pointToMove;
  float _duration = 1, _delay = 0;
  bool _disableAfterMove = false;  // its object is switched off when it has arrived
};

// What falls into its trigger begins to fall under its own weight. No room uses it yet.
class ActivateGravityOnDelivered : public Component, public ITouch {
  SCENE(ActivateGravityOnDelivered, Component)

 protected:
  void OnTouchBegan(Collider& other) override;
};

}  // namespace DragDropSystem
