#pragma once

#include "Game/Scripts/Finger/Finger.h"
#include "engine/physics/Physics.h"

namespace Tavimor::Masseur {

// One step of the room. While it is its turn it pulses; tapped, let go anywhere, or dragged onto
// its silhouette, it does its work.
class MasseurItem : public Component,
                    public IPointerDown,
                    public IDrag,
                    public IPointerUp,
                    public IPointerClick,
                    public ITouch {
  SCENE(MasseurItem, Component, isDrag, _silhuette, _isUsingFingerTutorial, _isScaling, _duration,
        _maxScale, dragSortingLayer, OnFallDown, OnDisapear, OnUp, OnDown)

 public:
  static inline Event<> OnEnableNextMasseurItem;  // a step has done its work

  // For the hand, if `_isUsingFingerTutorial`: what it is to show, with an offset; that has been
  // used; a thing that can be dragged has been let go; it has been taken.
  HintEvent OnFallDown;
  Event<> OnDisapear, OnUp, OnDown;

  virtual void EnableAction(bool flag);  // its turn begins, or is over

 protected:
  void OnEnabled() override { startScale = transform().localScale().x; }
  void OnStarted() override;
  void OnPointerDown(PointerEvent&) override;
  void OnDrag(PointerEvent& event) override;
  void OnPointerUp(PointerEvent&) override;
  void OnPointerClick(PointerEvent&) override;
  void OnTouchBegan(Collider& other) override;

  virtual const char* Voice() const { return nullptr; }  // the line that asks for it
  virtual void ClickAction(bool isScaleToStart);         // it has been used; steps add their work

  void AskForHand(SceneObject& target);
  void DismissHand();
  void SetStartLayer() { SetLayer(startLayer); }
  void SetDragLayer() { SetLayer(dragSortingLayer); }
  void SetLayer(int order);
  Tween MoveToStart(float seconds) { return MoveTo(transform(), _startPoint, seconds); }

  bool isEnabled = false;      // it is its turn
  bool isIneractible = false;  // and it hasn't been used yet

 private:
  void Drop();

  bool isDrag = true;             // else it can only be tapped
  Maybe<SceneObject> _silhuette;  // shown while it is dragged
  bool _isUsingFingerTutorial = false;
  bool _isScaling = true;
  float _duration = 1;  // of a leg of the pulse, and of the way back from it
  float _maxScale = 1.3f;
  int dragSortingLayer = 20;

  Tween _tweenScale;
  Ref<SortingGroup> sortingGroup;
  Ref<SpriteRenderer> spriteRenderer;
  int startLayer = 0;
  float startScale = 1;
  Vec3 _startPoint{0};
};

// Marks where a thing that is dragged belongs, and pulses.
class Silhuette : public Component {
  SCENE(Silhuette, Component)

 private:
  void OnEnabled() override;
  void OnDisabled() override;

  float _startScale = 1;
  Tween _scalingTween;
};

// A thing leaves a cat's paws and hops to its place, where it stands upright a second later.
Tween HopTo(Transform& thing, Vec2 place, float height);

}  // namespace Tavimor::Masseur
