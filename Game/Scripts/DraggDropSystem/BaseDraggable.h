#pragma once

#include "Game/Scripts/DraggDropSystem/IInput.h"
#include "Game/Scripts/DraggDropSystem/WithinReach.h"
#include "Game/Scripts/Extensions/VectorExtentions.h"

namespace DragDropSystem {

// Holds a thing beside the finger. Let go, it stays within reach.
inline void FollowFinger(Transform& thing, const PointerEvent& finger, float offset) {
  WithinReach::Follow(thing, finger, VectorExtentions::VectorOffset(finger.world(), offset));
}

// Follows the finger that has taken it, and lies over the others meanwhile. Switched off, it is let
// go and can't be touched.
class BaseDraggable : public Component, public IInput {
  SCENE(BaseDraggable, Component, _offsetOnDrag, _soundOnTouch, _ownSound, _soundOnRelease,
        OnTouched, OnDragged, OnEndTouched)

 protected:
  void OnDisabled() override { Release(); }
  void OnPointerDown(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnPointerUp(PointerEvent& event) override;

  void Release();
  virtual void SetOrderOnDrag(bool isHeld) = 0;  // over the others, or as it lay

  bool _pointerOnObject = false;
  float _offsetOnDrag = 0.5f;  // between the finger and the thing, to the left and up
  std::string _soundOnTouch = "Button - Click", _soundOnRelease = "PutPatientOnFloor";
  std::string _ownSound;  // what it is made of, beside the click
};

// Stays where it is let go.
class SimpleDrag : public BaseDraggable {
  SCENE(SimpleDrag, BaseDraggable, _spriteRenderer, _sortingGroup, _sortingOrderOndrag, Deativate)

 public:
  void Deativate() { SetEnabled(false); }

 protected:
  void OnEnabled() override;

 private:
  void SetOrderOnDrag(bool isHeld) override;

  Maybe<SpriteRenderer> _spriteRenderer;  // its own if the scene names none
  Maybe<SortingGroup> _sortingGroup;
  int _sortingOrderOndrag = 10;
  int _sortingOrderDefault = 2;  // as it lay when it was switched on
};

// Moves to the left and right only, like a slider, and without a sound.
class DragHorizontal : public BaseDraggable {
  SCENE(DragHorizontal, BaseDraggable, _spriteRenderer, _sortinOrderOndrag)

 protected:
  void OnEnabled() override;
  void OnPointerDown(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnPointerUp(PointerEvent&) override { Release(); }

 private:
  void SetOrderOnDrag(bool isHeld) override;

  Maybe<SpriteRenderer> _spriteRenderer;  // its own if the scene names none
  int _sortinOrderOndrag = 5;
  int _sortingOrderDefault = 2;  // as it lay when it was switched on
};

}  // namespace DragDropSystem
