#pragma once

#include "engine/physics/Physics.h"

namespace Dravellis {

// Sticks to the finger where it was touched. It stays if the finger is lifted over the target, and
// else flies back to where it was taken. No room uses it yet.
class DragableObject : public Component, public IPointerDown, public IPointerUp {
  SCENE(DragableObject, Component, OnSuccesDragged, OnReturned, _target, _group, _returnSpeed,
        _isDragable, Return, SetDragable)

 public:
  Event<> OnSuccesDragged, OnReturned;

  virtual void Return();
  virtual void SetDragable(bool active);              // not dragable, it is let go where it is
  bool IsDraging() const { return _isStartDraging; }  // until it is back
  const Ref<BoxCollider>& Target() const { return _target; }
  const Ref<SortingGroup>& Group() const { return _group; }

 protected:
  void OnPointerDown(PointerEvent& event) override;
  void OnFrame() override;
  void OnPointerUp(PointerEvent& event) override;
  void OnDisabled() override { LetGo(); }
  void CallOnReturn() { OnReturned(); }

 private:
  bool IsHeld() const { return _isStartDraging && !_isReturning; }
  void LetGo();
  void HasReturned();

  Maybe<BoxCollider> _target;
  Maybe<SortingGroup> _group;  // in front of everything while it is held
  float _returnSpeed = 10;     // units a second
  Vec3 _startRotation{0}, _startPosition{0}, _offset{0};
  bool _isStartDraging = false, _isDragable = true, _isReturning = false;
  int _sortingOrder = 0;  // the group's own
};

}  // namespace Dravellis
